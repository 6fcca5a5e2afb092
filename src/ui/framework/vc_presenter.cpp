/*
 * Keeps the stack of screens and leads each screen through its steps as it comes and goes. Push
 * covers the top and runs the new screen's steps; the closing calls work out a range of entries
 * and leave the rest to Pop, which changes the stack first and then sends the screens off through
 * Leave. Since a screen's own code may change the stack in the middle of a step, the stack is
 * looked at again between steps. Cancelling hurry_ cuts the movements short, so that a restart
 * needn't wait for them.
 */
#include "ui/framework/vc_presenter.h"

#include "engine/core/faults.h"
#include "engine/core/frame_loop.h"
#include "engine/ui/ui.h"
#include "ui/framework/view_controller.h"
#include "ui/framework/view_transition.h"

namespace ui {

namespace {

// Waits for a task, but goes on the moment the token is cancelled.
Task<> UnlessHurried(Task<> task, CancellationToken hurry) {
    // The task and the token complete the same source, and whichever comes first ends the wait.
    // When it is the token, the task itself isn't stopped.
    const CompletionSource<> over(Resume::AtOnce);
    const Subscription hurried = hurry.OnCancel([over] { over.SetValue(); });
    task.Then([over] { over.SetValue(); });
    const Task<> wait = over.Task();
    co_await wait;
}

Task<> BlockingTouches(Tween transition, CancellationToken hurry) {
    // Lives as long as this coroutine, so touches come back when the movement ends or is hurried.
    const InputBlock block;
    co_await UnlessHurried(transition.Wait(), hurry);
}

Task<> EndOfPhase() {
    const CompletionSource<> over(Resume::AtOnce);
    FrameLoop::Current().Continue([over] { over.SetValue(); });
    return over.Task();
}

}  // namespace

VCPresenter::~VCPresenter() {
    // Dismissing the screens needs the stack, so it is done before the life of the presenter ends.
    Dispose();
    EndLife();
}

Task<> VCPresenter::Push(VCInfo entry) {
    ViewController& screen = *entry.ViewController;
    // A screen that is on a stack already, or whose life is over, is ignored, and so is any push
    // after Dispose.
    if (screen.stack_ || screen.LifeToken().IsCancelled() || hurry_.IsCancelled()) co_return;
    // It was closed before it was pushed, so it is never shown. The wait for the end of the phase
    // lets the caller, Ask for one, begin to wait for the answer before it comes.
    if (std::exchange(screen.wantsToClose_, false)) {
        co_await EndOfPhase();
        screen.OnPostDismissed();
        co_return;
    }
    if (const ScreenPtr<> below = entries_.empty() ? nullptr : entries_.back().ViewController) {
        // The new entry isn't on the stack yet, so this hides the screens down to the nearest full
        // one below it.
        if (entry.IsFullScreen) ShowUntilFullScreen(false);
        // Nobody goes on writing into a field that is covered.
        if (const Node* field = Ui::Current().Selected(); field && field->IsWithin(below->GetView().Owner()))
            Ui::Current().Select(nullptr);
        below->FocusOutController(false);
        OnFocusOut.Raise(*below);
    }
    // Counts from the top's order, not from the number of entries: with the middle one of 0, 100,
    // 200 removed, the next gets 300, where two entries times 100 would collide with the top.
    screen.GetView().OverrideSortingOrder(entries_.empty()
                                              ? ViewSortingOrder::Base
                                              : entries_.back().ViewController->GetView().GetSortingOrder() +
                                                    ViewSortingOrder::ViewSortingOffset);
    // On the stack before its first step, so that a Close from within PresentController finds it.
    entries_.push_back(entry);
    screen.stack_ = this;
    screen.wasPushed_ = true;

    // In each of its steps the screen may close, or cover itself with another.
    screen.GetView().SetActive(true);
    screen.PresentController();
    // If another screen has covered it meanwhile, it gets the focus later, from FocusTop.
    if (IsTop(screen)) screen.FocusInController();
    if (!screen.stack_) co_return;
    screen.OnPostPresented();
    OnPresent.Raise(screen);
    if (IsTop(screen)) OnFocusIn.Raise(screen);
    if (screen.stack_) co_await MoveIn(screen);
}

Task<bool> VCPresenter::Ask(ScreenPtr<> popup) {
    const Task<> pushed = PushPopup(popup);
    // Hands on the fault of a failed push; the popup might otherwise never give an answer to wait
    // for.
    if (pushed.IsFaulted()) pushed.Result();
    co_return co_await popup->WaitAnswer();
}

Task<> VCPresenter::Back() {
    return entries_.size() < 2 ? DoneTask() : Pop(entries_.size() - 1, entries_.size());
}

void VCPresenter::BackUntil(const ViewController& screen) {
    // With A, B, C, D on the stack, going back to B (index 1) pops 2 to 4, that is C and D. An
    // unknown screen leaves only the root.
    const std::size_t index = IndexOf(screen);
    Pop(index < entries_.size() ? index + 1 : 1, entries_.size()).Forget();
}

void VCPresenter::Close(const ViewController& screen) {
    // An unknown screen has the index entries_.size(), which makes an empty range, and Pop does
    // nothing.
    if (const std::size_t index = IndexOf(screen); index > 0) Pop(index, entries_.size()).Forget();
}

void VCPresenter::Remove(const ViewController& screen) {
    if (const std::size_t index = IndexOf(screen); index > 0 && index < entries_.size()) Pop(index, index + 1).Forget();
}

void VCPresenter::ShowRoot() {
    if (entries_.size() == 1)
        FocusTop();
    else
        ClearStack(true);
}

void VCPresenter::ClearStack(bool keepRoot) {
    Pop(keepRoot ? 1 : 0, entries_.size()).Forget();
}

void VCPresenter::Dispose() {
    // Must come first: Leave then neither moves the view nor waits for the end of the phase, and
    // all is done before this returns.
    hurry_.Cancel();
    ClearStack(false);
}

Task<> VCPresenter::Pop(std::size_t first, std::size_t end) {
    if (first >= end) return DoneTask();
    const bool topLeaves = end == entries_.size();
    const auto from = entries_.begin() + static_cast<std::ptrdiff_t>(first);
    const auto to = entries_.begin() + static_cast<std::ptrdiff_t>(end);
    // Topmost first: Pop(1, 3) on A, B, C sends off C, then B.
    const std::vector<VCInfo> leaving(std::make_reverse_iterator(to), std::make_reverse_iterator(from));
    // The stack is final before any screen's code runs, so a Close called from a step can't take
    // the same entry twice.
    entries_.erase(from, to);
    for (const VCInfo& entry : leaving) entry.ViewController->stack_ = nullptr;

    ShowUntilFullScreen(true);
    try {
        // Taking a screen out from under others leaves the focus where it is.
        if (topLeaves && !entries_.empty()) FocusTop();
    } catch (...) {
        // Those that have left the stack must still leave the screen.
        ReportCurrentFault("focus in");
    }
    std::vector<Task<>> left;
    // Only the first to leave, the former top, can have had the focus.
    for (const VCInfo& entry : leaving) left.push_back(Leave(entry.ViewController, topLeaves && left.empty()));
    return WhenAll(std::move(left));
}

Task<> VCPresenter::Leave(ScreenPtr<> screen, bool hadFocus) {
    const CancellationToken hurry = hurry_.Token();
    screen->FocusOutController(true);
    // A popup that closes as soon as what covered it has gone was finished before: nobody should see it come back.
    const bool wasCovered = FrameLoop::Exists() && FrameLoop::Current().Frame() == lastUncovering_;
    const Task<> moved = MoveOut(*screen, wasCovered ? CancellationToken::Cancelled() : hurry);
    const bool atOnce = moved.IsDone();
    co_await moved;
    screen->GetView().SetActive(false);
    if (FrameLoop::Exists()) lastUncovering_ = FrameLoop::Current().Frame();
    screen->DismissController();

    // Whoever has closed the screen is not done yet: it may be about to give its answer, and it may be the screen
    // itself, which has to outlast that.
    if (FrameLoop::Exists()) FrameLoop::Current().Continue([screen] {});
    // Without a movement, the code that closed the screen may still be running, so PostDismissed
    // is put off. After a real wait that isn't needed.
    if (atOnce && !hurry.IsCancelled()) co_await UnlessHurried(EndOfPhase(), hurry);
    screen->OnPostDismissed();
    screen->Destroy();
    OnDismiss.Raise(*screen);
    if (hadFocus) OnFocusOut.Raise(*screen);
}

void VCPresenter::ShowUntilFullScreen(bool shown) {
    // From the top down, the nearest full screen included: with full A, popup B, full C, popup D,
    // only D and C change.
    for (std::size_t i = entries_.size(); i-- > 0;) {
        entries_[i].ViewController->GetView().SetActive(shown);
        if (entries_[i].IsFullScreen) break;
    }
}

void VCPresenter::FocusTop() {
    const ScreenPtr<> top = entries_.back().ViewController;
    top->FocusInController();
    // The screen may have closed or been covered during its own FocusIn.
    if (IsTop(*top)) OnFocusIn.Raise(*top);
}

bool VCPresenter::IsTop(const ViewController& screen) const {
    return !entries_.empty() && entries_.back().ViewController.Get() == &screen;
}

bool VCPresenter::IsShowing(const std::type_info& type) const {
    return std::ranges::any_of(entries_, [&](const VCInfo& entry) {
        const ViewController& screen = *entry.ViewController;
        return typeid(screen) == type;
    });
}

std::size_t VCPresenter::IndexOf(const ViewController& screen) const {
    const auto found =
        std::ranges::find_if(entries_, [&](const VCInfo& entry) { return entry.ViewController.Get() == &screen; });
    return static_cast<std::size_t>(found - entries_.begin());
}

Task<> VCPresenter::Present(ViewController& screen) {
    screen.GetView().SetActive(true);
    screen.PresentController();
    // It may have been dismissed from within its own present step.
    if (!screen.IsPresented()) co_return;
    screen.FocusInController();
    screen.OnPostPresented();
    co_await MoveIn(screen);
}

Task<> VCPresenter::Dismiss(ViewController& screen) {
    screen.FocusOutController(true);
    // The steps are also due when the game restarts, and nothing can be waited for any more.
    const Task<> moved = MoveOut(screen, screen.LifeToken());
    // Goes straight on when nothing moves, so that the remaining steps are done before the call
    // returns.
    if (!moved.IsDone()) co_await moved;
    screen.GetView().SetActive(false);
    screen.DismissController();
    screen.OnPostDismissed();
    screen.Destroy();
}

Task<> VCPresenter::MoveIn(ViewController& screen) {
    screen.transition_ = ExecuteIn(screen.GetView());
    return screen.transition_ ? BlockingTouches(screen.transition_, screen.LifeToken()) : DoneTask();
}

Task<> VCPresenter::MoveOut(ViewController& screen, CancellationToken hurry) {
    // Stops a movement still under way, so that two tweens don't pull at the same view.
    screen.transition_.Kill();
    if (hurry.IsCancelled() || !screen.IsPresented() || !screen.GetView().Owner().Active()) return DoneTask();
    screen.transition_ = ExecuteOut(screen.GetView());
    return screen.transition_ ? BlockingTouches(screen.transition_, hurry) : DoneTask();
}

}  // namespace ui
