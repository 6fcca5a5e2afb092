/*
 * Shows the state of the connection as an overlay with two loaders, a small spinner and a blocking
 * cover with a bouncing ball. The controller turns each accepted status into a message and the
 * loaders that go with it, and the view owns their endless tweens.
 */
#include "ui/screens/startup/connection_view.h"

#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"
#include "ui/framework/root/overlays.h"
#include "ui/framework/view_controller.h"
#include "ui/framework/view_loader.h"

namespace ui {
namespace {

class ConnectionViewController final : public ViewControllerOf<ConnectionView>, public IConnectionIndicator {
public:
    explicit ConnectionViewController(ConnectionView& view) : ViewControllerOf(view) {
        view.OverrideSortingOrder(ViewSortingOrder::Onboarding + ViewSortingOrder::ViewSortingOffset);
    }

    // Trouble is only made lighter by its end.
    void SetConnectionStatus(ConnectionStatus status) override {
        // Relies on the enum being ordered by severity. Until Ok arrives, a lower status is
        // ignored, and so is a repeated one, which would otherwise restart the animations.
        if (status != ConnectionStatus::Ok && status <= lastStatus_) return;
        view_->EnableSilentLoader(status == ConnectionStatus::SilentResync);
        view_->message->SetKey(status == ConnectionStatus::Saving ? "connection_saving" : "connection_reconnecting");
        view_->EnableBigLoader(status >= ConnectionStatus::BlockingResync);
        lastStatus_ = status;
    }

private:
    ConnectionStatus lastStatus_ = ConnectionStatus::Ok;
};

}  // namespace

ELEMENT(ConnectionView, CanvasView, backgroundBlocker, silentLoader, spinner, bouncingBall, message)

ScreenPtr<> CreateConnectionOverlay(ViewLoader& loader) {
    return loader.Load<ConnectionViewController>("ConnectionView");
}

void ConnectionView::EnableSilentLoader(bool enable) {
    silentLoader->SetActive(enable);
    // Lets go of the previous tween first, so that turning the loader on twice doesn't leave two
    // of them running.
    spin_ = {};
    if (!enable) return;
    // A dropped tween can leave the spinner in mid-turn, so each start begins from zero.
    spinner->SetEulerAngles({});
    spin_ = RotateTo(*spinner, {0, 0, -360}, 2, Turn::Full).Ease(Ease::OutBack).Loops(Forever).Unscaled();
}

void ConnectionView::EnableBigLoader(bool enable) {
    constexpr Vec2 Ground{0, 30}, Top{0, 120};
    backgroundBlocker->SetActive(enable);
    bounce_ = {};
    if (!enable) return;
    bouncingBall->SetAnchoredPosition(Ground);
    // The ball rises from 30 to 120 in 0.35 seconds and falls back in the same time.
    bounce_ = MoveAnchoredTo(*bouncingBall, Top, 0.35f).Ease(Ease::OutQuad).Loops(Forever, LoopKind::Yoyo).Unscaled();
}

}  // namespace ui
