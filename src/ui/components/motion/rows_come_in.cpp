#include "ui/components/motion/rows_come_in.h"

#include <algorithm>

#include "engine/ui/canvas.h"
#include "engine/ui/list_view.h"
#include "engine/views/element.h"

namespace ui {

using namespace engine;

std::vector<Node*> RowsComeIn::Rows() const {
    std::vector<Node*> rows;
    if (const auto* list = Owner().Get<ListView>()) {
        for (const ListView::Cell& cell : list->Cells()) rows.push_back(cell.node);
        return rows;
    }
    for (std::size_t i = 0; i < Owner().ChildCount(); ++i) {
        if (Owner().Child(i).ActiveSelf()) rows.push_back(&Owner().Child(i));
    }
    return rows;
}

void RowsComeIn::OnLateUpdate() {
    if (!waiting_) return;
    const std::vector<Node*> rows = Rows();
    if (rows.empty()) return;
    waiting_ = false;
    // However many there are, the last is on its way after a third of a second.
    const float step = std::min(0.05f, 0.33f / static_cast<float>(rows.size()));
    float delay = 0;
    for (Node* row : rows) {
        auto* group = row->Get<CanvasGroup>();
        if (!group) group = &row->Add<CanvasGroup>();
        CompleteTweens(*group);
        const auto show = [group, row, alpha = group->Alpha(), scale = row->Scale()](float share) {
            group->SetAlpha(alpha * std::clamp(share, 0.0f, 1.0f));
            // Lists cut off what is wider than they are: rows only go too far in height.
            row->SetScale(scale * Vec3(Lerp(0.86f, 1.0f, std::min(share, 1.0f)), Lerp(0.86f, 1.0f, share), 1));
        };
        show(0);
        Animate<float>(*group, 0, 1, 0.26f, show).Ease(Ease::OutBack).Delay(delay).Unscaled();
        delay += step;
    }
}

ELEMENT(RowsComeIn, Widget)

}  // namespace ui
