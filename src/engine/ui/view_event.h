#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/task.h"

namespace engine {

// An event of a widget. View files connect it to methods; these connections come first and stay for the widget's life,
// also when code drops the listeners that it has added.
template <class... Args>
class ViewEvent {
public:
    using Handler = typename Event<Args...>::Handler;

    // Leaves the event when the subscription is dropped.
    Subscription Subscribe(Handler handler) { return listeners_.Subscribe(std::move(handler)); }
    // Listens for as long as the widget lives, or until Clear.
    void Add(Handler handler) { listeners_.Subscribe(std::move(handler)).Detach(); }
    // What code has added goes; what the view file has connected stays.
    void Clear() { listeners_.Clear(); }
    // For connections that belong to the widget's design.
    void Bind(Handler handler) { bound_.Subscribe(std::move(handler)).Detach(); }
    void Unbind() { bound_.Clear(); }

    void Raise(Args... args) const {
        bound_.Raise(args...);
        listeners_.Raise(args...);
    }
    bool Empty() const { return bound_.Empty() && listeners_.Empty(); }

private:
    Event<Args...> bound_, listeners_;
};

// An event whose listeners take their time: each gives a task, and the event is busy until all of them are done.
// What is raised meanwhile is ignored, so a button that waits for the server cannot be pressed twice.
class AsyncEvent {
public:
    using Handler = std::function<Task<>()>;

    Subscription Subscribe(Handler handler) { return listeners_.Subscribe(Wrap(std::move(handler))); }
    void Add(Handler handler) { Subscribe(std::move(handler)).Detach(); }
    void Clear() { listeners_.Clear(); }
    void Bind(Handler handler) { bound_.Subscribe(Wrap(std::move(handler))).Detach(); }
    void Unbind() { bound_.Clear(); }

    // False when the listeners of an earlier call are still at work. Their errors go to the fault hook.
    bool Raise();
    bool Empty() const { return bound_.Empty() && listeners_.Empty(); }
    bool IsBusy() const { return *busy_; }

private:
    using Started = std::vector<Task<>>;
    static Event<Started&>::Handler Wrap(Handler handler) {
        return [start = std::move(handler)](Started& tasks) {
            if (Task<> task = start()) tasks.push_back(std::move(task));
        };
    }

    Event<Started&> bound_, listeners_;
    // Outlives the event when a listener's work does.
    std::shared_ptr<bool> busy_ = std::make_shared<bool>(false);
};

}  // namespace engine
