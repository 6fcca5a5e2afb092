/*
 * Runs tweens and sequences of them. Tween handles only change or steer a shared TweenState; the
 * runner of the current frame loop moves each listed state forward in the motion phase by calling
 * Seek. Seek turns a moment into a round and a share of it, and passes the eased share to Play,
 * which sets a value or, in a sequence, seeks the parts. A state ends through Finish, which tells
 * those that wait. Nested tweens leave the runner and are driven by their sequence alone.
 */
#include "engine/motion/tween.h"

#include <algorithm>
#include <cmath>

#include "engine/core/faults.h"
#include "engine/core/numbers.h"
#include "engine/motion/tween_state.h"

namespace engine {

int Blend(int from, int to, float t) {
    // The factor of double picks the floating-point Blend instead of this one. Halves go to the
    // even neighbour: 2.5 becomes 2.
    return ToInt32(RoundHalfToEven(Blend(double{1} * from, double{1} * to, t)));
}

std::int64_t Blend(std::int64_t from, std::int64_t to, float t) {
    // The way is added to the start, so that large values keep their last digits.
    const double way = static_cast<double>(to) - static_cast<double>(from);
    // From 10 to 20 at 0.25 the way is 2.5, rounded to 2, which gives 12.
    return from + ToInt64(RoundHalfToEven(way * static_cast<double>(t)));
}

namespace {

// The tweens of one frame loop. The loop's motion phase owns the runner, so both end together.
class TweenRunner {
public:
    static TweenRunner& Current() {
        static std::vector<std::weak_ptr<TweenRunner>> runners;
        FrameLoop& loop = FrameLoop::Current();
        // Ended runners must go first: the loop below uses what lock() returns without a check.
        std::erase_if(runners, [](const auto& runner) { return runner.expired(); });
        for (const auto& runner : runners) {
            if (const auto found = runner.lock(); found->loop_ == &loop) return *found;
        }
        const auto made = std::make_shared<TweenRunner>(loop);
        runners.push_back(made);
        loop.On(Phase::Motion).Subscribe([made] { made->Advance(); }).Detach();
        return *made;
    }

    explicit TweenRunner(FrameLoop& loop) : loop_(&loop) {}
    ~TweenRunner() {
        // Those that still wait for a tween are released, with Dropped as the reason.
        for (const auto& tween : tweens_) tween->Drop();
    }

    void Add(const std::shared_ptr<TweenState>& tween) {
        // Marks the frame in which the tween was added or restarted, for which Advance counts no
        // time. This is renewed even if the tween is already listed.
        tween->frame = loop_->Frame();
        if (tween->running) return;
        tween->running = true;
        tweens_.push_back(tween);
    }

    const std::vector<std::shared_ptr<TweenState>>& Tweens() const { return tweens_; }

private:
    void Advance() {
        // Tweens that are made meanwhile wait for the next frame.
        const std::size_t count = tweens_.size();
        for (std::size_t i = 0; i < count; ++i) {
            // A copy, because callbacks may add tweens and make the list move its memory.
            const std::shared_ptr<TweenState> tween = tweens_[i];
            try {
                Advance(*tween);
            } catch (...) {
                ReportCurrentFault("tween");
                // A tween that throws ends alone; the others still get their turn in this frame.
                tween->Kill();
            }
        }
        std::erase_if(tweens_, [](const auto& tween) {
            // Clearing the flag lets Add list the tween again after a Restart. Paused ones stay
            // listed.
            tween->running = !tween->dead && !tween->over && !tween->nested;
            return !tween->running;
        });
    }

    void Advance(TweenState& tween) {
        // An owner that is gone ends the tween without its kill callbacks.
        if (tween.owned && !tween.owner) tween.Drop();
        if (tween.dead || tween.over || tween.nested || tween.paused) return;
        // Time that went by before the tween was made is not its own.
        const double delta = tween.frame == loop_->Frame() ? 0 : static_cast<double>(loop_->Delta(tween.time));
        // Speed applies to the delay as well: at speed 2, a delay of 1 second is over after half a
        // second.
        tween.Seek(tween.moment + delta * tween.speed);
    }

    FrameLoop* loop_;
    std::vector<std::shared_ptr<TweenState>> tweens_;
};

class ValueTween final : public TweenState {
public:
    ValueTween(std::unique_ptr<detail::Changer> changer, float seconds)
        : changer_(std::move(changer)), length_(std::max(0.0, static_cast<double>(seconds))) {}
    double Length() const override { return length_; }

protected:
    void Begin() override { changer_->Begin(relative); }
    // The value depends on the target share alone, so one long step shows the same as many short
    // ones.
    void Play(float, float to, Calls) override { changer_->Show(to); }
    void Rewind() override { changer_->Show(0); }

private:
    std::unique_ptr<detail::Changer> changer_;
    double length_;
};

class SequenceState final : public TweenState {
public:
    SequenceState() { ease = Ease::Linear; }
    double Length() const override { return length_; }

    // Takes the tween over: it no longer runs by itself, and a pause on it is lifted. A sequence
    // without an owner adopts that of the first owned tween. Endless tweens play one round, as a
    // part needs an end.
    void Insert(double start, std::shared_ptr<TweenState> tween) {
        if (!tween || tween->dead || tween.get() == this) return;
        tween->nested = true;
        tween->paused = false;
        if (!owned && tween->owned) {
            owner = tween->owner;
            owned = true;
        }
        if (tween->loops == Forever) tween->loops = 1;
        // Measured once, here. Delay, loops and speed must be set before the tween is inserted,
        // since later changes don't move the part's end. Four seconds at speed 2 take up 2 seconds
        // of the sequence.
        const double length = tween->TotalLength() / tween->speed;
        Insert({start, length, std::move(tween), {}});
    }
    void Insert(double start, std::function<void()> callback) { Insert({start, 0, nullptr, std::move(callback)}); }
    void Extend(double seconds) {
        // A Join after an interval therefore starts where the interval starts, not where it ends.
        last_ = length_;
        length_ += std::max(0.0, seconds);
    }
    double Last() const { return last_; }

protected:
    void Begin() override {}

    void Play(float fromShare, float toShare, Calls calls) override {
        // Easing may overshoot below 0 or above 1; a sequence has nothing to play there.
        const double from = length_ * static_cast<double>(std::clamp(fromShare, 0.0f, 1.0f));
        const double to = length_ * static_cast<double>(std::clamp(toShare, 0.0f, 1.0f));
        // By index: a callback may add to the sequence.
        if (to >= from) {
            for (std::size_t i = 0; i < parts_.size() && !dead; ++i) {
                if (parts_[i].start <= to) Pass(parts_[i], from, to, calls);
            }
        } else {
            // Backwards the parts are undone in reverse, so that where two change the same value,
            // the earlier one has the last word.
            for (std::size_t i = parts_.size(); i-- > 0 && !dead;) {
                if (parts_[i].start <= from) Pass(parts_[i], from, to, calls);
            }
        }
    }

    void Rewind() override {
        for (std::size_t i = parts_.size(); i-- > 0;) {
            if (parts_[i].tween && parts_[i].touched) parts_[i].tween->GoToStart();
            // Callbacks can fire again in the next round only once this is cleared.
            parts_[i].touched = false;
        }
    }
    void OnFinished(End end) override {
        for (const Part& part : parts_) {
            if (part.tween) part.tween->Finish(end);
        }
    }

private:
    struct Part {
        double start;
        double length;
        std::shared_ptr<TweenState> tween;
        std::function<void()> callback;
        bool touched = false;  // has been played since the round began
    };

    void Insert(Part part) {
        last_ = part.start = std::max(0.0, part.start);
        length_ = std::max(length_, part.start + part.length);
        // Behind those with the same start, so that parts of one moment run in the order in which
        // they were added.
        const auto place = std::upper_bound(parts_.begin(), parts_.end(), part.start,
                                            [](double start, const Part& other) { return start < other.start; });
        parts_.insert(place, std::move(part));
    }

    // Brings one part to the sequence's time. The touched flag remembers whether the part has been
    // entered, so that a callback fires once for each crossing, and going back leaves alone what
    // was never played.
    void Pass(Part& part, double from, double to, Calls calls) {
        const bool forwards = to >= from;
        if (part.callback) {
            // With a callback at 1, going from 0.8 to 1.2 calls it and marks it; going back to 0.9
            // calls it again and removes the mark.
            const bool passed = forwards ? !part.touched && part.start <= to : part.touched && part.start >= to;
            if (!passed) return;
            part.touched = forwards;
            if (calls != Calls::All) return;
            // A copy, as the callback may insert parts, and that can move this one in memory.
            const std::function<void()> callback = part.callback;
            callback();
            return;
        }
        const std::shared_ptr<TweenState> tween = part.tween;
        if (tween->owned && !tween->owner) tween->Drop();
        if (tween->dead) return;
        if (forwards) {
            if (part.touched && tween->over) return;
            part.touched = true;
        } else {
            // While the sequence goes back but is still behind this part's end, the part simply
            // stays finished.
            if (!part.touched || to >= part.start + part.length) return;
            if (to <= part.start) {
                part.touched = false;
                tween->GoToStart();
                return;
            }
        }
        // From the sequence's time to the tween's own: a part from 1 to 2 at speed 2 is sought to
        // 1 when the sequence is at 1.5.
        tween->Seek((std::min(to, part.start + part.length) - part.start) * tween->speed, calls);
    }

    std::vector<Part> parts_;
    double length_ = 0;
    double last_ = 0;
};

}  // namespace

void TweenState::Notify(const Callbacks& callbacks) {
    if (callbacks.empty()) return;
    // Copies, as one of them may end the tween. A single one needs no list.
    if (callbacks.size() == 1) return std::function<void()>(callbacks.front())();
    const Callbacks called = callbacks;
    for (const auto& callback : called) callback();
}

float TweenState::Eased(double share) const {
    // Every second round of a yoyo runs backwards: a share of 0.25 in round 1 shows 0.75.
    const float t = static_cast<float>(loopKind == LoopKind::Yoyo && round_ % 2 == 1 ? 1 - share : share);
    return curve.Empty() ? Apply(ease, t, overshoot) : curve.At(t);
}

void TweenState::Reach(double share, Calls calls) {
    const float from = Eased(share_);
    // Stored before Play, since a callback in there may restart the tween and its reset must last.
    share_ = share;
    Play(from, Eased(share), calls);
}

// Moves the tween to a moment, forwards or backwards, with its delay counted in. Rounds in between
// are played one by one. Calls decides what is told: All tells everything, Result leaves out the
// start and loop callbacks, None is silent. Each callback may kill the tween, which is why dead is
// checked again and again.
void TweenState::Seek(double target, Calls calls) {
    if (dead) return;
    moment = std::max(0.0, target);
    if (!begun_) {
        if (moment < delay) return;
        begun_ = true;
        // Begin waits until the delay is over and runs once in the tween's life; a restart doesn't
        // repeat it.
        Begin();
        if (calls == Calls::All) Notify(started);
        if (dead) return;
    }
    const double length = Length();
    const double active = std::max(0.0, moment - delay);
    const bool ends = moment >= TotalLength();
    const int last = loops == Forever ? std::numeric_limits<int>::max() : std::max(1, loops) - 1;
    int round = last;
    double share = 1;
    if (!ends && length > 0) {
        // With a length of 2, an active time of 4.5 is round 2 at a share of 0.25. The limit is
        // applied before the cast, so that an endless tween can't exceed an int.
        round = static_cast<int>(std::min<double>(std::floor(active / length), last));
        share = std::min(1.0, active / length - round);
    } else if (loops == Forever) {
        round = 0;  // endless without length: stands at its end
    }
    while (round_ < round) {
        // A long step still finishes each round it passes, so neither loop callbacks nor a
        // sequence's parts are left out.
        Reach(1, calls);
        if (calls == Calls::All) Notify(looped);
        if (dead) return;
        ++round_;
        share_ = 0;
        if (loopKind == LoopKind::Restart) Rewind();
    }
    while (round_ > round) {
        Reach(0, calls);
        --round_;
        share_ = 1;
        // Silently puts the earlier round at its end, from where it can be played backwards.
        if (loopKind == LoopKind::Restart) Play(0, 1, Calls::None);
    }
    Reach(share, calls);
    if (dead) return;
    if (calls != Calls::None) Notify(updated);
    if (dead || !ends) {
        // A kept tween that was sought back from its end can complete again.
        over = false;
        return;
    }
    if (over) return;
    over = true;
    // The last round counts as well: three loops give three calls.
    if (calls == Calls::All) Notify(looped);
    if (calls != Calls::None) Notify(completed);
    if (!over || dead) return;  // restarted or killed by a callback
    if (nested) {
        // Stays alive, because its sequence may play it again in another round. Only those waiting
        // are told.
        Release(End::Completed);
    } else {
        Finish(End::Completed);
    }
}

void TweenState::Release(End end) {
    // Taken out first, so that each waiter is called once, even if one of them leads back here.
    const auto waiters = std::move(waiting);
    waiting.clear();
    for (const auto& waiter : waiters) waiter(end);
}

void TweenState::Finish(End end) {
    if (dead) return;
    // A kept tween that completes isn't dead: it can be restarted or sought again. Everything else
    // ends for good.
    if (end != End::Completed || !keep) {
        dead = true;
        // Callbacks may hold handles to this very tween.
        for (Callbacks* callbacks : {&started, &updated, &looped, &completed, &killed}) callbacks->clear();
        OnFinished(end);
    }
    Release(end);
}

void TweenState::Complete() {
    if (dead || over || nested) return;
    if (loops == Forever) {
        // An endless tween has no last moment to go to, so it ends where it is, without its
        // completion callbacks.
        Finish(End::Completed);
    } else {
        Seek(TotalLength(), Calls::Result);
    }
}

void TweenState::Kill() {
    if (dead) return;
    // Copied beforehand, because Finish clears the list. A kept tween that had already completed
    // is killed without a word.
    const Callbacks announced = over ? Callbacks() : killed;
    Finish(End::Killed);
    Notify(announced);
}

void TweenState::Drop() {
    Finish(End::Dropped);
}

void TweenState::GoToStart() {
    // The begun flag stays set, so later seeks use the starting values already taken.
    if (begun_) Rewind();
    share_ = 0;
    round_ = 0;
    moment = 0;
    over = false;
}

void TweenState::Restart() {
    if (dead || nested) return;
    GoToStart();
    paused = false;
    // A finished tween has left the runner's list and must be added again.
    Run(shared_from_this());
}

void Run(const std::shared_ptr<TweenState>& state) {
    TweenRunner::Current().Add(state);
}

namespace {

Task<> WaitFor(std::shared_ptr<TweenState> state, CancellationToken token, bool killCancels) {
    // Waiting for a tween that has already ended returns at once, however it ended.
    if (!state || state->dead || state->over) co_return;
    const CompletionSource<> source;
    state->waiting.push_back([source, killCancels](TweenState::End end) {
        // Completed fulfils the wait and Dropped cancels it. Killed depends on the caller: Wait
        // takes it as an end, WaitForCompletion as a cancellation.
        const bool reached = end == TweenState::End::Completed || (end == TweenState::End::Killed && !killCancels);
        reached ? source.SetValue() : source.SetCancelled();
    });
    const Subscription cancelled = token.OnCancel([state, source] {
        // Must come before Kill, which calls the waiter above; for Wait that would report success.
        source.SetCancelled();
        state->Kill();
    });
    Task<> wait = source.Task();
    co_await wait;
}

}  // namespace

Tween detail::Start(Object* owner, std::unique_ptr<Changer> changer, float seconds) {
    const auto state = std::make_shared<ValueTween>(std::move(changer), seconds);
    state->owner = owner;
    // Kept apart from the owner, so that the runner can tell an owner that is gone from one that
    // was never given.
    state->owned = owner != nullptr;
    // Only lists the tween. Nothing is played until the runner's next pass, so settings chained to
    // the returned handle still take effect.
    Run(state);
    return Tween(state);
}

Tween& Tween::Ease(engine::Ease ease, float overshoot) {
    if (state_) {
        state_->ease = ease;
        state_->overshoot = overshoot;
        // Eased prefers a curve, so an old one would hide the new ease.
        state_->curve = Curve();
    }
    return *this;
}

Tween& Tween::Loops(int count, LoopKind kind) {
    if (state_) {
        state_->loops = count == Forever ? Forever : std::max(1, count);
        state_->loopKind = kind;
    }
    return *this;
}

Tween& Tween::Ease(Curve curve) {
    if (state_) state_->curve = std::move(curve);
    return *this;
}

Tween& Tween::Delay(float seconds) {
    // Seek compares the delay with the tween's moment, so it has no effect on a start that is
    // already behind it.
    if (state_) state_->delay = std::max(0.0f, seconds);
    return *this;
}

Tween& Tween::Relative() {
    if (state_) state_->relative = true;
    return *this;
}

Tween& Tween::Unscaled() {
    if (state_) state_->time = TimeKind::Real;
    return *this;
}

Tween& Tween::Speed(float factor) {
    if (state_) state_->speed = std::max(0.0f, factor);
    return *this;
}

Tween& Tween::Keep() {
    if (state_) state_->keep = true;
    return *this;
}

Tween& Tween::Paused() {
    if (state_) state_->paused = true;
    return *this;
}

Tween& Tween::OnStart(std::function<void()> callback) {
    if (state_) state_->started.push_back(std::move(callback));
    return *this;
}

Tween& Tween::OnUpdate(std::function<void()> callback) {
    if (state_) state_->updated.push_back(std::move(callback));
    return *this;
}

Tween& Tween::OnLoop(std::function<void()> callback) {
    if (state_) state_->looped.push_back(std::move(callback));
    return *this;
}

Tween& Tween::OnComplete(std::function<void()> callback) {
    if (state_) state_->completed.push_back(std::move(callback));
    return *this;
}

Tween& Tween::OnKill(std::function<void()> callback) {
    if (state_) state_->killed.push_back(std::move(callback));
    return *this;
}

// The calls below may end the tween and with it the handle that was used.

void Tween::Play() {
    if (const auto state = state_) state->paused = false;
}

void Tween::Pause() {
    if (const auto state = state_) state->paused = true;
}

void Tween::Restart() {
    if (const auto state = state_) state->Restart();
}

void Tween::Kill() {
    if (const auto state = state_) state->Kill();
}

void Tween::Complete() {
    if (const auto state = state_) state->Complete();
}

void Tween::Show(float moment) {
    if (const auto state = state_) {
        state->paused = true;
        // The moment includes the delay: with a delay of 0.5, Show(0.3) on a fresh tween changes
        // nothing yet.
        state->Seek(moment);
    }
}

bool Tween::IsActive() const {
    // A kept tween stays active after completing, though it no longer plays.
    return state_ && !state_->dead;
}
bool Tween::IsPlaying() const {
    return IsActive() && !state_->over && !state_->paused;
}
float Tween::Duration() const {
    // One round without the delay, whereas Elapsed counts the delay and all rounds.
    return state_ ? static_cast<float>(state_->Length()) : 0;
}
float Tween::TotalDuration() const {
    return state_ ? static_cast<float>(state_->TotalLength()) : 0;
}
float Tween::Elapsed() const {
    return state_ ? static_cast<float>(state_->moment) : 0;
}

Task<> Tween::Wait(CancellationToken token) const {
    return WaitFor(state_, std::move(token), false);
}
Task<> Tween::WaitForCompletion(CancellationToken token) const {
    return WaitFor(state_, std::move(token), true);
}

Sequence::Sequence() : Tween(std::make_shared<SequenceState>()) {
    Run(state_);
}

Sequence::Sequence(Object& owner) : Sequence() {
    state_->owner = &owner;
    state_->owned = true;
}

namespace {
SequenceState& PartsOf(const std::shared_ptr<TweenState>& state) {
    // Valid because the Sequence constructor makes its state as a SequenceState.
    return static_cast<SequenceState&>(*state);
}
}  // namespace

Sequence& Sequence::Append(const Tween& tween) {
    // After a tween of 1 second, an appended one starts at 1, and one joined to that starts at 1
    // too.
    return Insert(Duration(), tween);
}

Sequence& Sequence::Join(const Tween& tween) {
    PartsOf(state_).Insert(PartsOf(state_).Last(), tween.state_);
    return *this;
}

Sequence& Sequence::Insert(float moment, const Tween& tween) {
    PartsOf(state_).Insert(moment, tween.state_);
    return *this;
}

Sequence& Sequence::Interval(float seconds) {
    PartsOf(state_).Extend(seconds);
    return *this;
}

Sequence& Sequence::Call(std::function<void()> callback) {
    return CallAt(Duration(), std::move(callback));
}

Sequence& Sequence::CallAt(float moment, std::function<void()> callback) {
    PartsOf(state_).Insert(moment, std::move(callback));
    return *this;
}

namespace {
template <class Action>
void ForEachOf(const Object& owner, Action action) {
    // A copy, as the action may run callbacks that add tweens to the runner's list.
    const std::vector<std::shared_ptr<TweenState>> tweens = TweenRunner::Current().Tweens();
    for (const auto& tween : tweens) {
        // Nested tweens are left to their sequence; paused ones are included.
        if (tween->owned && tween->owner == &owner && !tween->dead && !tween->over && !tween->nested) action(*tween);
    }
}
}  // namespace

void KillTweens(const Object& owner) {
    ForEachOf(owner, [](TweenState& tween) { tween.Kill(); });
}

void CompleteTweens(const Object& owner) {
    ForEachOf(owner, [](TweenState& tween) { tween.Complete(); });
}

int CountTweens(const Object& owner) {
    int count = 0;
    ForEachOf(owner, [&](const TweenState&) { ++count; });
    return count;
}

}  // namespace engine
