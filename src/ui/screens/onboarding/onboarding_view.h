#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "ui/components/input/disposable_action.h"
#include "ui/framework/view.h"
#include "ui/screens/onboarding/awaited.h"
#include "ui/screens/onboarding/onboarding_balloon.h"
#include "ui/screens/onboarding/onboarding_hand.h"
#include "ui/screens/onboarding/onboarding_shade.h"

namespace ui {

// The tutorial's layer above all screens. Screens work it through a Guide; one that wants a hand outside the tutorial
// loads a layer of its own, and unloads it.
class OnboardingView final : public CanvasView {
public:
    Ref<OnboardingShade> shade;
    Ref<OnboardingBalloon> balloon;
    Ref<OnboardingHand> hand;
    Ref<Button> lockTouchesBackground;
    // Which lesson was shown last.
    std::string LatestLesson;

    static OnboardingView& Load(ViewLoader& loader);

    // Locks and waits stay.
    void HideAll();
    void ShowDarkOverlay(Spot hole, bool enableOutsideClick) { shade->Show(std::move(hole), enableOutsideClick); }
    void ShowBalloon(int heroType, Spot beside, const std::string& message, std::optional<float> tapToContinueDelay) {
        balloon->Show(heroType, std::move(beside), message, tapToContinueDelay);
    }
    void ShowClickAnim(Spot at, bool flipped = false, float delay = 0) { hand->Tap(std::move(at), flipped, delay); }
    void ShowDragAnim(Spot from, Spot to) { hand->Drag(std::move(from), std::move(to)); }
    void ShowSwipeAnim(Spot at) { hand->Swipe(std::move(at)); }

    // Each lock holds until it is dropped. Locked touches lock the back key too.
    DisposableAction LockTouches();
    DisposableAction LockBackKey(bool lock = true);
    bool IsScreenLocked() const { return touchLocks_ > 0; }
    bool IsBackKeyLocked() const { return IsScreenLocked() || backLocks_ > 0; }

    // Steps that run side by side share one hand and one balloon, so an action that any of them waits for ends the
    // waits of all.
    Task<> GetActionTask(Awaited awaited, CancellationToken token);
    Task<> GetLockTouchClickTask(CancellationToken token) { return GetActionTask(lockTouchesBackground, token); }

private:
    void CountTouchLocks(int change);

    int touchLocks_ = 0, backLocks_ = 0;
    Event<> actionHappened_;
};

}  // namespace ui
