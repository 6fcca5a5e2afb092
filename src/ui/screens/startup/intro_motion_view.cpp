/*
 * Plays the intro film as an overlay and reports its end. The film runs while the overlay has
 * focus. Reaching the end and skipping both lead to FinishNow, which raises OnFinish; the
 * controller then records the part played and completes the task that WaitFinish hands out.
 */
#include "ui/screens/startup/intro_motion_view.h"

#include <utility>

#include "analytics/catalogue/analytics_wrapper.h"
#include "engine/views/element.h"
#include "foundation/audio/audio_manager.h"
#include "ui/components/sound.h"
#include "ui/framework/root/overlays.h"
#include "ui/framework/view_controller.h"
#include "ui/framework/view_loader.h"

namespace ui {
namespace {

class IntroMotionViewController final : public ViewControllerOf<IntroMotionView>, public IIntroMotion {
public:
    explicit IntroMotionViewController(IntroMotionView& view) : ViewControllerOf(view) {
        view.OverrideSortingOrder(ViewSortingOrder::InitialLoading);
    }

    Task<> WaitFinish() override { return finished_.Task(); }

private:
    void PresentImplementation() override {
        if (auto* audio = foundation::AudioManager::Instance()) audio->StopCurrentMusic();
        // The film's music begins with the film: it can't wait for the end of a jingle.
        PlaySound(foundation::EVENTS::STOP_MX_INITIAL_STINGER);
        Listen(view_->OnFinish, [this](double completedPercent) {
            analytics::AnalyticsWrapper::IntroMotionComplete(completedPercent);
            finished_.SetValue();
        });
    }
    void FocusIn() override { view_->ResumeMotion(); }
    void FocusOut(bool) override {
        view_->PauseMotion();
        PlaySound(foundation::EVENTS::STOP_MX_INTRO_MOTION);
    }
    // Deliberately empty: the back button must not remove the film without completing finished_,
    // on which the caller waits.
    void BackButtonImplementation() override {}

    CompletionSource<> finished_;
};

}  // namespace

ELEMENT(IntroMotionView, CanvasView, timelinePlayer, SkipMotion)

ScreenPtr<> CreateIntroMotionOverlay(ViewLoader& loader) {
    return loader.Load<IntroMotionViewController>("IntroMotionView");
}

void IntroMotionView::ResumeMotion() {
    timelinePlayer->Play();
    timelinePlayer->Evaluate();
}

void IntroMotionView::SkipMotion() {
    PauseMotion();
    FinishNow();
}

void IntroMotionView::OnUpdate() {
    // This stays true on later frames if the view lives on, so FinishNow has to ignore repeated
    // calls.
    if (timelinePlayer->Time() >= timelinePlayer->Duration()) FinishNow();
}

void IntroMotionView::FinishNow() {
    // The flag is set before the event is raised, so a handler that leads back here can't raise it
    // twice. Skipping a 60-second film at 15 seconds reports 0.25.
    if (!std::exchange(finished_, true)) OnFinish.Raise(timelinePlayer->Time() / timelinePlayer->Duration());
}

}  // namespace ui
