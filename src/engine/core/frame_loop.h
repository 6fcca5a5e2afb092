#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/core/clock.h"
#include "engine/core/event.h"
#include "engine/core/task.h"

namespace engine {

// The phases of a frame, in their order.
enum class Phase {
    Begin,          // its time has just been read: for those who measure frames
    EarlyUpdate,    // actions posted from other threads have just run
    FixedStep,      // none, one or several times a frame
    Input,          // touches and keys are handed out
    Update,         // game logic
    Continuations,  // coroutines that waited for a time or a condition go on
    Motion,         // tweens, animations, particles
    LateUpdate,     // what follows others: cameras, tags
    Layout,
    Draw,
    EndOfFrame,  // the picture is complete
};
inline constexpr int PhaseCount = 11;

// Which clock a wait follows.
enum class TimeKind {
    Game,  // scaled: stands still while the time scale is 0
    Real,  // unscaled: follows the frames, whatever the time scale
};

// Runs the frames of the game and knows their time. One loop exists at a time for the main thread: Current().
class FrameLoop {
public:
    // The clock has to outlive the loop; without one the device's own serves.
    explicit FrameLoop(const SystemClock* clock = nullptr);
    ~FrameLoop();
    FrameLoop(const FrameLoop&) = delete;
    FrameLoop& operator=(const FrameLoop&) = delete;

    static FrameLoop& Current();
    static bool Exists();

    // Runs one frame; the time since the last one is taken from the clock.
    void RunFrame();
    // A gap between two frames counts for no more than this many seconds: after a stall or a pause no hundreds of fixed
    // steps run, and nothing that waits is suddenly over. Unlimited unless set.
    void SetLongestFrame(double seconds) { longestFrame_ = seconds; }

    // Raised in each frame. A subscriber that throws is reported; the others still run.
    Event<>& On(Phase phase) { return phases_[static_cast<std::size_t>(phase)]; }

    // Runs an action on the main thread at the beginning of the next frame. Callable from any thread; never runs within
    // the call. What an action posts runs a frame later.
    void Post(std::function<void()> action);

    // Game time, scaled. All in seconds since the loop began.
    double Time() const { return time_; }
    float DeltaTime() const { return static_cast<float>(delta_); }
    double RealTime() const { return realTime_; }
    float RealDeltaTime() const { return static_cast<float>(realDelta_); }
    double Now(TimeKind kind) const { return kind == TimeKind::Game ? time_ : realTime_; }
    float Delta(TimeKind kind) const { return kind == TimeKind::Game ? DeltaTime() : RealDeltaTime(); }
    // The game time up to which fixed steps have run.
    double FixedTime() const { return fixedTime_; }
    float FixedStep() const { return fixedStep_; }
    void SetFixedStep(float seconds) { fixedStep_ = seconds; }
    float TimeScale() const { return timeScale_; }
    void SetTimeScale(float scale) { timeScale_ = scale; }
    // Frames in a second that whoever runs the loop aims at; 0 and less: as many as the screen shows.
    int TargetFrameRate() const { return targetFrameRate_; }
    void SetTargetFrameRate(int framesPerSecond) { targetFrameRate_ = framesPerSecond; }
    std::uint64_t Frame() const { return frame_; }
    Phase CurrentPhase() const { return phase_; }

    // Read at the moment of the call, unlike the times above. The clock's monotonic time counts pauses in full.
    const SystemClock& Clock() const { return *clock_; }
    std::int64_t UtcSeconds() const { return clock_->UtcMicroseconds() / 1'000'000; }

    // Calls back in the continuation phase of the frame in which the condition first holds.
    void WaitUntil(std::function<bool()> condition, std::function<void()> done);
    // Calls back when the current phase ends: before the next phase, outside of whatever runs now.
    void Continue(std::function<void()> action);

private:
    void Run(Phase phase);
    void RunPosted();
    void RunFixedSteps();
    void RunWaits();
    void RunContinuations();

    struct Wait {
        std::function<bool()> condition;
        std::function<void()> done;
    };

    std::array<Event<>, PhaseCount> phases_;
    SystemClock deviceClock_;
    const SystemClock* clock_;
    FrameLoop* outer_;
    double lastClock_;
    double longestFrame_ = 0;
    double time_ = 0, delta_ = 0, realTime_ = 0, realDelta_ = 0, fixedTime_ = 0;
    float fixedStep_ = 0.033333335f;
    float timeScale_ = 1;
    int targetFrameRate_ = 60;
    std::uint64_t frame_ = 0;
    Phase phase_ = Phase::EndOfFrame;

    std::vector<Wait> waits_, waitsWalked_;
    std::vector<std::function<void()>> continuations_, running_;
    std::mutex postedMutex_;
    std::vector<std::function<void()>> posted_;
};

// Waits for coroutines. All of them end cancelled when the token is.

// Seconds of game time (0 and less: no wait; never ends while the time scale is 0) or of real time.
Task<> Delay(double seconds, CancellationToken token = {}, TimeKind kind = TimeKind::Game);
inline Task<> RealDelay(double seconds, CancellationToken token = {}) {
    return Delay(seconds, std::move(token), TimeKind::Real);
}
// The continuation phase of a later frame.
Task<> Frames(int count, CancellationToken token = {});
inline Task<> NextFrame(CancellationToken token = {}) {
    return Frames(1, std::move(token));
}
// After everything of this frame has been drawn.
Task<> EndOfFrame(CancellationToken token = {});
// Asks once a frame, beginning at once.
Task<> Until(std::function<bool()> condition, CancellationToken token = {});

// Runs work on a pool of threads and ends on the main thread, in the frame in which the work is done. The work must not
// touch game objects.
Task<> OnWorker(std::function<void()> work);
// The same for work that nobody waits for, and that handles its own failures. What hasn't begun when the program ends
// is dropped.
void StartOnWorker(std::function<void()> work);
// Waits until the workers have nothing left to do: a run that does so before each frame can be repeated exactly. False
// when they are still busy after this time.
bool WaitForWorkers(double seconds);
template <class F>
auto Compute(F work) -> Task<std::invoke_result_t<F>> {
    using Result = std::invoke_result_t<F>;
    const auto result = std::make_shared<std::optional<Result>>();
    Task<> done = OnWorker([result, work = std::move(work)]() mutable { result->emplace(work()); });
    co_await done;
    co_return std::move(**result);
}

}  // namespace engine
