#pragma once

#include <cstdint>
#include <functional>
#include <limits>
#include <memory>
#include <vector>

#include "engine/motion/tween.h"

namespace engine {

class FrameLoop;

// What a tween handle refers to: a timeline of a delay and some rounds. Derived classes know what happens in a round.
class TweenState : public std::enable_shared_from_this<TweenState> {
public:
    using Callbacks = std::vector<std::function<void()>>;

    // Who is called on the way to a moment: everybody, or only those who follow the changes and the end, or nobody.
    enum class Calls { All, Result, None };

    virtual ~TweenState() = default;

    // Seconds of one round.
    virtual double Length() const = 0;
    double TotalLength() const {
        return loops == Forever ? std::numeric_limits<double>::infinity() : delay + Length() * loops;
    }

    // Goes to a moment of the timeline, forwards or back, and shows it.
    void Seek(double target, Calls calls = Calls::All);
    // Shows the beginning without calling anybody.
    void GoToStart();
    void Complete();
    void Kill();
    // The owner is gone: nobody may be called any more, and whoever waits is cancelled.
    void Drop();
    void Restart();
    enum class End { Completed, Killed, Dropped };
    void Finish(End end);

    // Settings.
    Ease ease = DefaultEase;
    float overshoot = DefaultOvershoot;
    Curve curve;
    double delay = 0;
    double speed = 1;
    int loops = 1;
    LoopKind loopKind = LoopKind::Restart;
    TimeKind time = TimeKind::Game;
    bool relative = false;
    bool keep = false;
    Ref<Object> owner;
    bool owned = false;
    Callbacks started, updated, looped, completed, killed;

    // Progress.
    std::vector<std::function<void(End)>> waiting;
    double moment = 0;
    bool paused = false;
    bool nested = false;      // driven by a sequence
    bool running = false;     // in the list of the frame loop
    bool over = false;        // has shown its end
    bool dead = false;        // will never run again
    std::uint64_t frame = 0;  // in which it was made or restarted

protected:
    // Reads start values, once.
    virtual void Begin() = 0;
    // Goes through a round from one share of it to another; shares beyond 0 and 1 come from eases that overshoot.
    virtual void Play(float from, float to, Calls calls) = 0;
    // Shows the beginning of the round without calling anybody.
    virtual void Rewind() = 0;
    // The tween is over for good.
    virtual void OnFinished(End) {}

private:
    static void Notify(const Callbacks& callbacks);
    void Release(End end);
    void Reach(double share, Calls calls);
    float Eased(double share) const;

    bool begun_ = false;
    int round_ = 0;
    double share_ = 0;  // of the round, before the ease
};

// Puts a new tween on the list of the current frame loop.
void Run(const std::shared_ptr<TweenState>& state);

}  // namespace engine
