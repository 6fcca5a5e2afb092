#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

#include "engine/core/frame_loop.h"
#include "engine/core/geometry.h"
#include "engine/core/task.h"
#include "engine/motion/curve.h"
#include "engine/motion/ease.h"
#include "engine/scene/ref.h"

namespace engine {

class TweenState;

enum class LoopKind {
    Restart,  // every round begins where the first one began
    Yoyo,     // there and back again
};
inline constexpr int Forever = -1;

// A change over time that has been started. It belongs to a node or component and ends with it; nobody has to hold it:
//
//     ScaleTo(icon, 1.2f, 0.2f).Ease(Ease::OutBack).Delay(0.1f);
//
// Start values are read when the delay is over. In the frame in which a tween is made it shows its beginning; one
// without length shows its end right there. Copies are handles to the same tween. On an empty handle, and on a tween
// that is over, every call does nothing.
class Tween {
public:
    Tween() = default;
    explicit Tween(std::shared_ptr<TweenState> state) : state_(std::move(state)) {}

    // How it runs.
    Tween& Ease(engine::Ease ease, float overshoot = DefaultOvershoot);
    Tween& Ease(Curve curve);  // time and value from 0 to 1
    Tween& Delay(float seconds);
    Tween& Loops(int count, LoopKind kind = LoopKind::Restart);  // or Forever
    Tween& Relative();                                           // the goal counts from the start value
    Tween& Unscaled();                                           // goes on while the game's time stands still
    Tween& Speed(float factor);                                  // a time scale of its own, on top of the clock's
    Tween& Keep();                                               // can be restarted after its end
    Tween& Paused();                                             // waits for Play

    // What it calls. Each may be given several times; they are called in that order.
    Tween& OnStart(std::function<void()> callback);     // when the delay is over
    Tween& OnUpdate(std::function<void()> callback);    // after every change
    Tween& OnLoop(std::function<void()> callback);      // at the end of every round
    Tween& OnComplete(std::function<void()> callback);  // at the end; not when killed
    Tween& OnKill(std::function<void()> callback);      // when killed before the end

    void Play();
    void Pause();
    void Restart();  // from the very beginning, delay included
    void Kill();     // stops where it is
    // Jumps to the end and calls OnUpdate and OnComplete, also those of a sequence's tweens; what else would have been
    // called on the way is left out. An endless tween just ends.
    void Complete();
    // Jumps to a moment, in seconds with the delay, and pauses there.
    void Show(float moment);

    // Not over, or kept.
    bool IsActive() const;
    bool IsPlaying() const;
    // The length of one round, in seconds, and of the whole with delay and loops (infinite when endless).
    float Duration() const;
    float TotalDuration() const;
    float Elapsed() const;

    // Ends when the tween is over, completed or killed. Cancelling the token kills it. If the tween's owner is
    // destroyed the wait ends cancelled.
    Task<> Wait(CancellationToken token = {}) const;
    // The same, but a kill counts as a cancellation.
    Task<> WaitForCompletion(CancellationToken token = {}) const;

    explicit operator bool() const { return IsActive(); }
    bool operator==(const Tween&) const = default;

protected:
    friend class Sequence;
    std::shared_ptr<TweenState> state_;
};

// Tweens and calls in an order, which runs as one:
//
//     Sequence(card).Append(MoveTo(card, up, 0.3f)).Join(FadeTo(glow, 1, 0.3f)).Interval(0.5f).Call([this] {
//         Reveal();
//     });
//
// What is put into a sequence has its own ease, delay and loops, and follows the sequence's clock.
class Sequence : public Tween {
public:
    Sequence();  // without an owner: ends with its last part
    explicit Sequence(Object& owner);

    Sequence& Append(const Tween& tween);                            // after everything so far
    Sequence& Join(const Tween& tween);                              // together with what came last
    Sequence& Insert(float moment, const Tween& tween);              // at a time of its own
    Sequence& Interval(float seconds);                               // a pause
    Sequence& Call(std::function<void()> callback);                  // after everything so far
    Sequence& CallAt(float moment, std::function<void()> callback);  // at a time of its own
};

// Ends its tween when it is dropped or given another one: for owners that are no node and no component.
class OwnedTween {
public:
    OwnedTween() = default;
    OwnedTween(Tween tween) : tween_(std::move(tween)) {}
    OwnedTween(OwnedTween&& other) noexcept : tween_(std::exchange(other.tween_, {})) {}
    OwnedTween& operator=(OwnedTween other) noexcept {
        std::swap(tween_, other.tween_);
        return *this;
    }
    ~OwnedTween() { tween_.Kill(); }
    Tween* operator->() { return &tween_; }

private:
    Tween tween_;
};

// Ends every tween that was made for this node or component.
void KillTweens(const Object& owner);
void CompleteTweens(const Object& owner);
int CountTweens(const Object& owner);

// Values between two others. Types of one's own get an overload beside their definition.
constexpr float Blend(float from, float to, float t) {
    return Lerp(from, to, t);
}
constexpr double Blend(double from, double to, float t) {
    return from + (to - from) * static_cast<double>(t);
}
constexpr Vec2 Blend(Vec2 from, Vec2 to, float t) {
    return Lerp(from, to, t);
}
constexpr Vec3 Blend(Vec3 from, Vec3 to, float t) {
    return Lerp(from, to, t);
}
constexpr Color Blend(Color from, Color to, float t) {
    return Lerp(from, to, t);
}
inline Quat Blend(Quat from, Quat to, float t) {
    return Slerp(from, to, t);
}
// The goal of a relative tween.
constexpr auto Sum(const auto& from, const auto& way) requires requires {
    from + way;
}
{ return from + way; }
inline Quat Sum(Quat from, Quat way) {
    return way * from;
}
int Blend(int from, int to, float t);  // rounded
std::int64_t Blend(std::int64_t from, std::int64_t to, float t);

namespace detail {
// A value that changes: the part of a tween that knows its type.
class Changer {
public:
    virtual ~Changer() = default;
    virtual void Begin(bool relative) = 0;
    virtual void Show(float share) = 0;
};
Tween Start(Object* owner, std::unique_ptr<Changer> changer, float seconds);

template <class T>
class ValueChanger final : public Changer {
public:
    using Get = std::function<T()>;
    using Set = std::function<void(const T&)>;
    ValueChanger(Get get, Set set, T to) : get_(std::move(get)), set_(std::move(set)), goal_(std::move(to)) {}

    void Begin(bool relative) override {
        from_ = get_();
        to_ = goal_;
        if constexpr (requires { Sum(from_, goal_); }) {
            if (relative) to_ = Sum(from_, goal_);
        }
    }
    void Show(float share) override { set_(share == 1 ? to_ : share == 0 ? from_ : Blend(from_, to_, share)); }

private:
    Get get_;
    Set set_;
    T goal_;
    T from_{}, to_{};
};
}  // namespace detail

// Changes a value from what `get` gives at the start to a goal.
template <class T>
Tween Animate(Object& owner, std::type_identity_t<std::function<T()>> get,
              std::type_identity_t<std::function<void(const T&)>> set, T to, float seconds) {
    return detail::Start(
        &owner, std::make_unique<detail::ValueChanger<T>>(std::move(get), std::move(set), std::move(to)), seconds);
}

// Calls back with each value on the way from one to the other: counters, bars, whatever has no tween of its own.
template <class T>
Tween Animate(Object& owner, T from, std::type_identity_t<T> to, float seconds,
              std::type_identity_t<std::function<void(const T&)>> set) {
    return detail::Start(
        &owner, std::make_unique<detail::ValueChanger<T>>([from] { return from; }, std::move(set), std::move(to)),
        seconds);
}

// The same without an owner: hold the result in an OwnedTween.
template <class T>
Tween Animate(T from, std::type_identity_t<T> to, float seconds,
              std::type_identity_t<std::function<void(const T&)>> set) {
    return detail::Start(
        nullptr, std::make_unique<detail::ValueChanger<T>>([from] { return from; }, std::move(set), std::move(to)),
        seconds);
}

}  // namespace engine
