/*
 * Hands the due tutorial steps to the screen on top. A change of the topmost screen is noted at
 * once, but HandOver acts on it a frame later: it ends the former screen's turn, works out the
 * steps and gives the new screen a Guide for each. Two tokens bound this work: life_ for the
 * manager and turn_ for one screen's stay on top.
 */
#include "ui/screens/onboarding/onboarding_manager.h"

#include "engine/core/frame_loop.h"
#include "foundation/storage/local_persistence_device.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/onboarding/guide.h"
#include "ui/screens/onboarding/onboarding_view.h"
#include "ui/screens/onboarding/pending_steps.h"

namespace ui {

OnboardingManager::OnboardingManager(SceneWireframe& wireframe, metagame::MetagameProvider& provider)
    : wireframe_(wireframe), provider_(provider) {
    if (IsEnabled()) onboardingView_ = &OnboardingView::Load(wireframe.ViewLoader());
    topMostChanged_ =
        wireframe.TopMostViewControllerChanged.Subscribe([this](ViewController& top) { ViewControllerChanged(top); });
}

OnboardingManager::~OnboardingManager() {
    life_.Cancel();
    turn_.Cancel();
    if (onboardingView_) wireframe_.ViewLoader().Unload(*onboardingView_);
}

bool OnboardingManager::IsEnabled() {
    return foundation::LocalPersistenceDevice::Raw().GetBool("onboarding_enabled", true);
}

bool OnboardingManager::IsScreenLocked() const {
    return onboardingView_ && onboardingView_->IsBackKeyLocked();
}

void OnboardingManager::ViewControllerChanged(ViewController& top) {
    // Held weakly, so a screen that goes within the frame is simply not found by HandOver.
    currentTopMostVc_ = std::static_pointer_cast<ViewController>(top.weak_from_this().lock());
    HandOver().Forget();
}

// A frame later, so that of several changes only the last counts, and the screen has its layout.
Task<> OnboardingManager::HandOver() {
    const CancellationToken life = life_.Token();
    co_await NextFrame(life);
    // life is a local copy, so this check touches no member of a manager that has been destroyed
    // meanwhile.
    life.ThrowIfCancelled();
    const std::shared_ptr<ViewController> top = currentTopMostVc_.lock();
    // After several changes in one frame the first HandOver to resume takes the last screen, and
    // the others stop here.
    if (top && top == lastTopMostVc_.lock()) co_return;
    lastTopMostVc_ = top;
    turn_.Cancel();
    if (!top) co_return;
    turn_ = CancellationSource{top->LifeToken()};

    // Runs even without a view, since it also marks steps as learnt.
    const OnboardingStep pending = RefreshStep(provider_);
    if (!onboardingView_) co_return;
    onboardingView_->HideAll();
    auto* screen = dynamic_cast<IOnboardingViewController*>(top.get());
    if (!screen || !IsEnabled()) co_return;
    // Goes from the lowest bit up; shifting out the 64th bit gives 0 and ends the loop.
    for (std::uint64_t bit = 1; bit != 0; bit <<= 1) {
        const OnboardingStep step{bit};
        if ((pending & step) == step)
            screen->HandleOnboardingStep(step, Guide(*top, step, *onboardingView_, turn_.Token()));
    }
}

}  // namespace ui
