/*
 * Folds a list of options out and in and keeps the chosen index within them. OnToggle places and
 * fills the list, OnChoose closes it and hands the index to SetIndex, and SetIndexSilently brings
 * index and label in line. The list has to be set before OnCreated runs.
 */
#include "engine/ui/dropdown.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/ui.h"

namespace engine {

void Dropdown::OnCreated() {
    list->SetVisible(false);
    SetIndexSilently(index_);
}

void Dropdown::OnDisabled() {
    if (list) list->SetVisible(false);
}

void Dropdown::SetOptions(std::vector<std::string> options) {
    options_ = std::move(options);
    SetIndexSilently(0);
}

void Dropdown::SetIndexSilently(int index) {
    // With 3 options, 7 becomes 2 and -4 becomes 0.
    index_ = options_.empty() ? -1 : std::clamp(index, 0, static_cast<int>(options_.size()) - 1);
    if (label) label->SetText(index_ < 0 ? "" : options_[static_cast<std::size_t>(index_)]);
}

void Dropdown::SetIndex(int index) {
    const int before = index_;
    SetIndexSilently(index);
    // Compared after clamping: with the last of 3 options chosen, asking for 7 raises nothing.
    if (index_ != before) changed_.Raise(index_);
}

void Dropdown::OnToggle() {
    Node& unfolded = list->Owner();
    unfolded.SetActive(!unfolded.ActiveSelf());
    if (!unfolded.Active()) return;
    // Below the chosen text, or above it where the screen ends.
    RectTransform& box = list->Box();
    // The last call may have left the list on either side, so the sign is dropped: a distance of
    // 60 becomes -60 below and 60 above.
    const float distance = std::abs(box.AnchoredPosition().y);
    const auto place = [&](float edge) {
        box.SetAnchors({box.AnchorMin().x, edge}, {box.AnchorMax().x, edge});
        box.SetPivot({box.Pivot().x, edge});
        box.SetAnchoredPosition({box.AnchoredPosition().x, edge > 0 ? -distance : distance});
    };
    place(1);
    // The origin is in the middle of the canvas, so with a height of 1080 the screen ends at -540.
    if (box.WorldBounds().y < -Ui::Current().CanvasSize().y / 2) place(0);
    // On top of everything else on its screen.
    auto* canvas = unfolded.Get<Canvas>();
    if (!canvas) canvas = &unfolded.Add<Canvas>();
    canvas->SetOverrideSorting(true);
    canvas->SetSortingOrder(Owner().GetInParents<Canvas>()->DrawnOrder() + 1);
    list->Show<Button>(options_.size(), [this](Button& cell, int index) {
        cell.Owner().GetInChildren<Label>(true)->SetText(options_[static_cast<std::size_t>(index)]);
    });
}

void Dropdown::OnChoose(int index) {
    list->SetVisible(false);
    SetIndex(index);
}

}  // namespace engine
