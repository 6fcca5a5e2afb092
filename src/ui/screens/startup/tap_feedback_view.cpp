/*
 * Watches the touches on each update and answers a new one with a ring at the touched point,
 * unless it falls on the excepted element.
 */
#include "ui/screens/startup/tap_feedback_view.h"

#include <algorithm>

#include "engine/motion/node_tweens.h"
#include "engine/ui/ui.h"
#include "engine/views/element.h"
#include "ui/framework/root/overlays.h"
#include "ui/framework/view_controller.h"
#include "ui/framework/view_loader.h"

namespace ui {
namespace {

class TapFeedbackViewController final : public ViewControllerOf<TapFeedbackView>, public ITapFeedback {
public:
    explicit TapFeedbackViewController(TapFeedbackView& view) : ViewControllerOf(view) {
        // Two whole offsets above the initial loading layer, so the ring is drawn over that screen
        // as well.
        view.OverrideSortingOrder(ViewSortingOrder::InitialLoading + 2 * ViewSortingOrder::ViewSortingOffset);
    }

    void SetExceptionRect(RectTransform* rect) override { view_->SetExceptionRect(rect); }
};

}  // namespace

ELEMENT(TapFeedbackView, CanvasView, tapRing)

ScreenPtr<> CreateTapFeedbackOverlay(ViewLoader& loader) {
    return loader.Load<TapFeedbackViewController>("TapFeedbackView");
}

void TapFeedbackView::OnUpdate() {
    Ui& ui = Ui::Current();
    const auto touches = ui.Input().Touches();
    // Just the first touch in the list counts, and just on the update in which it begins, so a
    // finger that is held or dragged starts no further rings.
    if (touches.empty() || touches.front().phase != TouchPhase::Began) return;
    const Vec2 point = ui.FromScreen(touches.front().position);
    if (!exceptionRect_ || !exceptionRect_->WorldBounds().Contains(point)) ShowFeedback(point);
}

void TapFeedbackView::ShowFeedback(Vec2 point) {
    Node& ring = tapRing->Owner();
    ring.SetActive(true);
    // Back to nothing first, because the tween below grows from the current scale to 1.
    ring.SetScale({});
    tapRing->Box().SetAnchoredPosition(point);
    // Solid for four fifths of its way.
    const auto fade = [this] { tapRing->SetAlpha(std::clamp(5 - 5 * tapRing->Owner().Scale().x, 0.0f, 1.0f)); };
    // The fade follows the scale and not the time: at 0.8 the alpha is 5 - 4 = 1, at 0.9 it is
    // 0.5, and at full size it is 0.
    ring_ = ScaleTo(ring, 1, 0.4f).Ease(Ease::OutCubic).Unscaled().OnUpdate(fade).OnComplete([this] {
        tapRing->SetVisible(false);
    });
}

}  // namespace ui
