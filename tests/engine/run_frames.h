#pragma once

#include <chrono>
#include <thread>

#include "engine/core/task.h"

namespace testing {

// Runs frames, of a loop or of a host, until the condition holds or patience ends: workers and networks take their time.
template <class Frames, class Condition>
void RunFramesUntil(Frames& frames, Condition condition) {
    for (int i = 0; i < 60'000 && !condition(); ++i) {
        frames.RunFrame();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

template <class Frames, class T>
T WaitFor(Frames& frames, const engine::Task<T>& task) {
    RunFramesUntil(frames, [&] { return task.IsDone(); });
    return task.Result();
}

}  // namespace testing
