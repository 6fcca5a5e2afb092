/*
 * Drives what happens in a frame. RunFrame moves the clocks on, then raises one phase after
 * another, with posted actions, fixed steps and waits at their places between. After a phase's
 * subscribers, Run empties the queue of continuations, where ResumeLater puts coroutines. Until
 * and EndOfFrame await a completion source that is set when the wait is over, and cancelled when
 * the loop drops the wait.
 */
#include "engine/core/frame_loop.h"

#include <stdexcept>

#include "engine/core/faults.h"
#include "engine/core/main_thread.h"

namespace engine {
namespace {

FrameLoop* current = nullptr;

void RunGuarded(const std::function<void()>& action, const char* where) {
    try {
        action();
    } catch (...) {
        ReportCurrentFault(where);
    }
}

// A loop that closes drops its waits, and with the last trace of them the coroutine is to end.
std::shared_ptr<void> CancelWhenDropped(const CompletionSource<>& over) {
    // A shared_ptr runs its deleter even around a null pointer, once the last copy is gone.
    return {nullptr, [over](void*) { over.SetCancelled(); }};
}

}  // namespace

FrameLoop::FrameLoop(const SystemClock* clock)
    : clock_(clock ? clock : &deviceClock_), outer_(current), lastClock_(clock_->Monotonic()) {
    // Loops nest: the newest is current, and its destructor hands back to the one before, so they
    // must end in reverse order.
    current = this;
    ClaimMainThread();
}

FrameLoop::~FrameLoop() {
    // Dropping the waits ends the coroutines behind them, which may begin to wait again while they end.
    for (int round = 0; round < 100 && !(waits_.empty() && continuations_.empty()); ++round) {
        // These waits are destroyed at the end of the round, so what they queue then runs in the
        // next; the limit stops coroutines that keep waiting anew.
        const auto dropped = std::exchange(waits_, {});
        RunContinuations();
    }
    current = outer_;
}

FrameLoop& FrameLoop::Current() {
    if (!current) throw std::logic_error("There is no frame loop.");
    return *current;
}

bool FrameLoop::Exists() {
    return current != nullptr;
}

void FrameLoop::RunFrame() {
    const double now = clock_->Monotonic();
    realDelta_ = now - lastClock_;
    lastClock_ = now;
    // With a limit of 0.1, a gap of 5 seconds counts as 0.1 and the rest is never made up, as
    // lastClock_ has moved already.
    if (longestFrame_ > 0 && realDelta_ > longestFrame_) realDelta_ = longestFrame_;
    delta_ = realDelta_ * static_cast<double>(timeScale_);
    realTime_ += realDelta_;
    time_ += delta_;
    ++frame_;

    Run(Phase::Begin);
    phase_ = Phase::EarlyUpdate;
    RunPosted();
    Run(Phase::EarlyUpdate);
    RunFixedSteps();
    Run(Phase::Input);
    Run(Phase::Update);
    // Only queues the waits that are over; the next phase runs them, still within this frame.
    RunWaits();
    Run(Phase::Continuations);
    Run(Phase::Motion);
    Run(Phase::LateUpdate);
    Run(Phase::Layout);
    Run(Phase::Draw);
    Run(Phase::EndOfFrame);
}

void FrameLoop::Run(Phase phase) {
    phase_ = phase;
    On(phase).RaiseGuarded("frame");
    RunContinuations();
}

void FrameLoop::Post(std::function<void()> action) {
    const std::lock_guard lock(postedMutex_);
    posted_.push_back(std::move(action));
}

void FrameLoop::RunPosted() {
    std::vector<std::function<void()>> actions;
    {
        const std::lock_guard lock(postedMutex_);
        // The actions run outside the lock, so one may post again; that one waits for the next
        // frame.
        actions.swap(posted_);
    }
    for (const auto& action : actions) RunGuarded(action, "posted action");
}

void FrameLoop::RunFixedSteps() {
    phase_ = Phase::FixedStep;
    // A step may change the length of the next, or stop time.
    while (fixedStep_ > 0 && fixedTime_ + static_cast<double>(fixedStep_) <= time_) {
        // With a step of 0.25 and time_ at 0.6, steps run at 0.25 and 0.5; the remaining 0.1
        // carries over.
        fixedTime_ += static_cast<double>(fixedStep_);
        Run(Phase::FixedStep);
    }
}

void FrameLoop::WaitUntil(std::function<bool()> condition, std::function<void()> done) {
    waits_.push_back({std::move(condition), std::move(done)});
}

void FrameLoop::Continue(std::function<void()> action) {
    continuations_.push_back(std::move(action));
}

void FrameLoop::RunWaits() {
    // Conditions are asked once a frame; a wait that begins here is asked in the next.
    waitsWalked_.swap(waits_);
    for (auto& wait : waitsWalked_) {
        // A condition that throws ends its wait, so it is not asked and reported again every
        // frame.
        bool over = true;
        try {
            over = wait.condition();
        } catch (...) {
            ReportCurrentFault("wait");
        }
        if (over)
            continuations_.push_back(std::move(wait.done));
        else
            waits_.push_back(std::move(wait));
    }
    waitsWalked_.clear();
}

void FrameLoop::RunContinuations() {
    while (!continuations_.empty()) {
        running_.swap(continuations_);
        for (const auto& action : running_) RunGuarded(action, "continuation");
        running_.clear();
    }
}

void ResumeLater(std::coroutine_handle<> handle) {
    if (current)
        current->Continue([handle] { handle.resume(); });
    else
        handle.resume();
}

Task<> Until(std::function<bool()> condition, CancellationToken token) {
    token.ThrowIfCancelled();
    if (condition()) co_return;
    const CompletionSource<> over;
    const Subscription cancelled = token.OnCancel([over] { over.SetCancelled(); });
    // A cancelled wait drops out of the loop by itself: its condition must not be asked again.
    FrameLoop::Current().WaitUntil([over, condition = std::move(condition)] { return over.IsDone() || condition(); },
                                   [over, dropped = CancelWhenDropped(over)] { over.SetValue(); });
    Task<> wait = over.Task();
    co_await wait;
    // The token may be cancelled between the end of the wait and this resumption.
    token.ThrowIfCancelled();
}

Task<> Delay(double seconds, CancellationToken token, TimeKind kind) {
    const FrameLoop& loop = FrameLoop::Current();
    // Counted from the call, since Delay is itself no coroutine.
    const double end = loop.Now(kind) + seconds;
    return Until([&loop, kind, end] { return loop.Now(kind) >= end; }, std::move(token));
}

Task<> Frames(int count, CancellationToken token) {
    const FrameLoop& loop = FrameLoop::Current();
    // Called in frame 10 with 3, it ends in frame 13; a count of zero or less is met at once.
    const std::uint64_t end = loop.Frame() + static_cast<std::uint64_t>(count > 0 ? count : 0);
    return Until([&loop, end] { return loop.Frame() >= end; }, std::move(token));
}

Task<> EndOfFrame(CancellationToken token) {
    token.ThrowIfCancelled();
    const CompletionSource<> over;
    const Subscription cancelled = token.OnCancel([over] { over.SetCancelled(); });
    // Subscribed during the end-of-frame phase, it waits for the next frame's, as a raise skips
    // those who join meanwhile.
    const Subscription end = FrameLoop::Current().On(Phase::EndOfFrame).Subscribe([over] { over.SetValue(); });
    // Among the waits too, so that it ends with a loop that closes before the frame does.
    FrameLoop::Current().WaitUntil([over] { return over.IsDone(); }, [dropped = CancelWhenDropped(over)] {});
    Task<> wait = over.Task();
    co_await wait;
    token.ThrowIfCancelled();
}

}  // namespace engine
