#include "session/dispatch/thread_dispatcher.h"

#include <algorithm>
#include <iterator>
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
    Gather();
    RunDue();
}

void ThreadDispatcher::Gather() {
    const std::lock_guard lock(mutex_);
    std::ranges::move(actions_, std::back_inserter(due_));
    actions_.clear();
}

void ThreadDispatcher::RunDue() {
    // Taken out of the member while it is walked, so that an action may drain again.
    for (auto& action : std::exchange(due_, {})) {
        try {
            std::exchange(action, nullptr)();
        } catch (...) {
            engine::ReportCurrentFault("Exception occurred on dispatcher list");
        }
    }
}

engine::Subscription ThreadDispatcher::DrainEachFrame(engine::FrameLoop& loop) {
    // Gathered before anybody acts, so that no answer comes within the frame of its question, however quick it is.
    const auto running =
        std::make_shared<engine::Subscription>(loop.On(engine::Phase::EarlyUpdate).Subscribe([this] { RunDue(); }));
    return loop.On(engine::Phase::Begin).Subscribe([this, running] { Gather(); });
}

}  // namespace session
