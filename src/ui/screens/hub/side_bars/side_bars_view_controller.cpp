/*
 * Slides the hub's two side bars in and out of use and refills them with shortcuts. Showing
 * activates the view before the controller is presented, and hiding deactivates it before the
 * dismissal. Each refill passes both bars a guarded callback that runs the same refill again.
 */
#include "ui/screens/hub/side_bars/side_bars_view_controller.h"

#include "engine/motion/ui_tweens.h"
#include "foundation/time/safe_clock.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "ui/framework/keep_drawn.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(SideBarsView, CanvasView, slider, leftSideBar, rightSideBar)
SCREEN(SideBarsViewController, "SideBarsView")

SideBarsViewController::SideBarsViewController(SideBarsView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    KeepDrawn(*this, [this] { UpdateBarView(); });
}

void SideBarsViewController::ShowWidget() {
    if (view_->IsActive()) return;
    view_->SetActive(true);
    PresentController();
}

void SideBarsViewController::HideWidget() {
    if (!view_->IsActive()) return;
    view_->SetActive(false);
    DismissController();
}

void SideBarsViewController::PresentImplementation() {
    RectTransform& bars = RectTransform::Of(*view_->slider);
    bars.SetAnchoredPosition({0, 1000});
    slideIn_ = MoveAnchoredTo(bars, {}, 0.1f).Ease(Ease::OutQuad);

    // std::exchange returns the old flag while setting it, so the closing below belongs to the
    // first presentation; later ones leave the bars' open state alone.
    if (std::exchange(presentedOnce_, true)) return;
    if (Provider().PlayerEventsCache().GetAvailableEvents(Provider().SafeClock().Now(), false).empty())
        view_->leftSideBar->Close(0);
    view_->rightSideBar->Close(0);
}

void SideBarsViewController::UpdateBarView() {
    const auto update = Guard([this] { UpdateBarView(); });
    view_->leftSideBar->SetButtons(LeftShortcuts(), Provider().SafeClock(), update);
    // Has to come before the right bar is set, because it works on the member list handed over
    // there.
    AddRightShortcuts();
    view_->rightSideBar->SetButtons(rightShortcuts_, Provider().SafeClock(), update);
}

}  // namespace ui
