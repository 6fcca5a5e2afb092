/*
 * Runs each alarm as a coroutine with its own copies of the clock, time and action, ended through
 * the token of the Alarm that started it.
 */
#include "foundation/time/alarm.h"

#include "engine/core/frame_loop.h"

namespace foundation {

namespace {

engine::Task<> CallAt(SafeClock clock, std::int64_t time, std::function<void()> action,
                      engine::CancellationToken token) {
    // Comes before the check of the time, so that a moment already past doesn't call `action` from
    // within Set.
    auto frame = engine::NextFrame(token);
    co_await frame;
    auto wait = engine::Until([clock, time] { return clock.Now() >= time; }, token);
    co_await wait;
    action();
}

}  // namespace

void Alarm::Set(std::int64_t time, std::function<void()> action) {
    // Has to come before Token(): it replaces the source, and the new wait must belong to the new
    // one.
    Stop();
    CallAt(clock_, time, std::move(action), wait_.Token()).Forget();
}

}  // namespace foundation
