#pragma once

#include <functional>
#include <future>
#include <memory>
#include <mutex>
#include <type_traits>
#include <vector>

#include "engine/core/event.h"

namespace engine {
class FrameLoop;
}

namespace session {

// Hands work to the main thread. Actions wait for the next frame, also those of the main thread itself, and run in the
// order in which they came; what they dispatch in turn runs a frame later. Nothing is lost before the first frame: the
// actions wait until a frame loop drains them. Callable from any thread.
class ThreadDispatcher {
public:
    // The one that libraries take unless they are given another.
    static const std::shared_ptr<ThreadDispatcher>& Default();

    // An empty action is ignored.
    void Dispatch(std::function<void()> action);

    // For worker threads that need an answer of the main thread: the future ends with the function's value or error.
    // The main thread itself must never wait for one.
    template <class Function>
    requires(!std::is_void_v<std::invoke_result_t<Function>>) std::future<std::invoke_result_t<Function>> Dispatch(
        Function function) {
        const auto task = std::make_shared<std::packaged_task<std::invoke_result_t<Function>()>>(std::move(function));
        Dispatch(std::function<void()>([task] { (*task)(); }));
        return task->get_future();
    }

    // The delay, in seconds of scaled game time, begins with the next frame; at least one more frame passes.
    void DispatchAfter(float seconds, std::function<void()> action);

    // Runs what has been dispatched so far. An action that throws is reported, and the others still run.
    void Drain();

    // Drains at the beginning of every frame, for as long as the subscription is held.
    engine::Subscription DrainEachFrame(engine::FrameLoop& loop);

private:
    void Gather();
    void RunDue();

    std::mutex mutex_;
    std::vector<std::function<void()>> actions_;
    std::vector<std::function<void()>> due_;  // main thread only
};

}  // namespace session
