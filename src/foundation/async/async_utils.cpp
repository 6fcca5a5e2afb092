/*
 * Joins callbacks to the engine's waits: every function hands a wait to CallAfter, and either
 * forgets the task or returns it to the caller.
 */
#include "foundation/async/async_utils.h"

#include "engine/core/frame_loop.h"

namespace foundation::AsyncUtils {
namespace {

// Both parameters are taken by value, so they live in the coroutine until the wait is over.
engine::Task<> CallAfter(engine::Task<> wait, Callback callback) {
    co_await wait;
    if (callback) callback();
}

}  // namespace

void DelayAction(Callback callback, std::int32_t milliseconds) {
    // Dividing by 1000.0 keeps the fraction: 250 becomes 0.25 seconds.
    CallAfter(engine::RealDelay(milliseconds / 1000.0), std::move(callback)).Forget();
}

void DelayFrame(Callback callback, std::int32_t frames) {
    CallAfter(engine::Frames(frames), std::move(callback)).Forget();
}

engine::Task<> WaitForSeconds(float seconds, Callback callback, engine::CancellationToken token) {
    return CallAfter(engine::Delay(seconds, std::move(token)), std::move(callback));
}

engine::Task<> WaitForEndOfFrame(Callback callback, engine::CancellationToken token) {
    return CallAfter(engine::EndOfFrame(std::move(token)), std::move(callback));
}

}  // namespace foundation::AsyncUtils
