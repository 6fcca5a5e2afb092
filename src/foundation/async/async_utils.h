#pragma once

#include <cstdint>
#include <functional>

#include "engine/core/task.h"

// Callbacks after a while, for code that isn't a coroutine; coroutines await engine::Delay and its relatives.
// An empty callback is skipped. What a callback throws goes to the engine's fault hook.
namespace foundation::AsyncUtils {

using Callback = std::function<void()>;

// After that much real time, whatever the time scale.
void DelayAction(Callback callback, std::int32_t milliseconds);
void DelayFrame(Callback callback, std::int32_t frames);

// After that much game time; at once, within the call, for 0 seconds or less. A cancelled wait never calls back.
engine::Task<> WaitForSeconds(float seconds, Callback callback, engine::CancellationToken token = {});
// When this frame has been drawn.
engine::Task<> WaitForEndOfFrame(Callback callback, engine::CancellationToken token = {});

}  // namespace foundation::AsyncUtils
