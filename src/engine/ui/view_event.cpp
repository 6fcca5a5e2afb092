#include "engine/ui/view_event.h"

#include "engine/core/faults.h"

namespace engine {

bool AsyncEvent::Raise() {
    if (*busy_) return false;
    *busy_ = true;
    const auto busy = busy_;
    Started tasks;
    try {
        bound_.Raise(tasks);
        listeners_.Raise(tasks);
    } catch (...) {
        // A listener that fails at once keeps those after it from starting; the next click works again.
        ReportCurrentFault("asynchronous click");
    }
    if (tasks.empty()) {
        *busy = false;
        return true;
    }
    const Task<> all = WhenAll(std::move(tasks));
    all.Then([busy, all] {
        *busy = false;
        if (!all.IsFaulted()) return;
        try {
            all.Result();
        } catch (...) {
            ReportCurrentFault("asynchronous click");
        }
    });
    return true;
}

}  // namespace engine
