#include "session/dispatch/thread_dispatcher.h"

#include <utility>

#include "engine/core/frame_loop.h"

namespace session {
namespace {

engine::Task<> RunAfter(float seconds, std::function<void()> action) {
    if (seconds > 0) {
        co_await engine::Delay(seconds);
    } else {
        co_await engine::NextFrame();
    }
    action();
}

}  // namespace

const std::shared_ptr<ThreadDispatcher>& ThreadDispatcher::Default() {
    static const auto dispatcher = std::make_shared<ThreadDispatcher>();
    return dispatcher;
}

void ThreadDispatcher::Dispatch(std::function<void()> action) {
    if (!action) return;
    const std::lock_guard lock(mutex_);
    actions_.push_back(std::move(action));
}

void ThreadDispatcher::DispatchAfter(float seconds, std::function<void()> action) {
    if (!action) return;
    Dispatch([seconds, action = std::move(action)] { RunAfter(seconds, action).Forget(); });
}

void ThreadDispatcher::Drain() {
    // Taken out of the member while it is walked, so that an action may drain again.
    std::vector<std::function<void()>> running = std::exchange(running_, {});
    {
        const std::lock_guard lock(mutex_);
        std::swap(running, actions_);
    }
    for (auto& action : running) {
        try {
            std::exchange(action, nullptr)();
        } catch (...) {
            engine::ReportCurrentFault("Exception occurred on dispatcher list");
        }
    }
    running.clear();
    running_ = std::move(running);
}

engine::Subscription ThreadDispatcher::DrainEachFrame(engine::FrameLoop& loop) {
    return loop.On(engine::Phase::EarlyUpdate).Subscribe([this] { Drain(); });
}

}  // namespace session
