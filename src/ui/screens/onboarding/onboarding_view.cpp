/*
 * Binds shade, balloon and hand into one layer, and keeps the locks and waits of the tutorial.
 * Locks are counted, so overlapping ones end independently, while waits are joined through the
 * shared actionHappened_ event.
 */
#include "ui/screens/onboarding/onboarding_view.h"

#include <algorithm>

#include "engine/core/frame_loop.h"
#include "engine/views/element.h"
#include "ui/framework/view_loader.h"

namespace ui {

ELEMENT(OnboardingView, CanvasView, shade, balloon, hand, lockTouchesBackground)

OnboardingView& OnboardingView::Load(ViewLoader& loader) {
    // The cast is to a reference, so a view of another type throws instead of giving null.
    auto& view = dynamic_cast<OnboardingView&>(loader.LoadView("OnboardingView"));
    view.OverrideSortingOrder(ViewSortingOrder::Onboarding);
    view.SetActive(true);
    return view;
}

void OnboardingView::HideAll() {
    balloon->Hide();
    hand->Hide();
    shade->Hide();
}

DisposableAction OnboardingView::LockTouches() {
    CountTouchLocks(1);
    return {LifeToken(), [this] { CountTouchLocks(-1); }};
}

DisposableAction OnboardingView::LockBackKey(bool lock) {
    // With lock false this adds 0 and later takes away 0, so callers need no case of their own.
    backLocks_ += lock;
    return {LifeToken(), [this, lock] { backLocks_ -= lock; }};
}

void OnboardingView::CountTouchLocks(int change) {
    touchLocks_ += change;
    lockTouchesBackground->SetVisible(IsScreenLocked());
}

// Ends on the first of an action, a condition or a cancel. The subscriptions live in watched, so
// they last as long as the wait.
Task<> OnboardingView::GetActionTask(Awaited awaited, CancellationToken token) {
    const CompletionSource<> done;
    std::vector<Subscription> watched;
    watched.push_back(token.OnCancel([done] { done.SetCancelled(); }));
    // A wait with conditions only does not subscribe, so the actions of other steps leave it
    // running.
    if (!awaited.Actions.empty()) watched.push_back(actionHappened_.Subscribe([done] { done.SetValue(); }));
    for (const Awaited::Listen& listen : awaited.Actions) {
        watched.push_back(listen([self = Ref<OnboardingView>(this)] {
            if (self) self->actionHappened_.Raise();
        }));
    }
    for (const std::function<bool()>& holds : awaited.Conditions) {
        // Asked once per Update, and no more once done is set by something else.
        watched.push_back(FrameLoop::Current().On(Phase::Update).Subscribe([done, holds] {
            if (!done.IsDone() && holds()) done.SetValue();
        }));
    }
    const Task<> ended = done.Task();
    co_await ended;
}

}  // namespace ui
