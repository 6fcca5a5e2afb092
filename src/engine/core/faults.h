#pragma once

#include <exception>
#include <functional>
#include <string>
#include <utility>

#include "engine/core/event.h"

namespace engine {

// Errors that nobody waits for: a failed task that was never awaited, a callback of the frame loop that threw.
// They reach this hook, which by default logs them. Cancellations never do. It is called on the thread that has failed.
using FaultHandler = std::function<void(std::exception_ptr fault, const char* where)>;

// Replaces the hook; an empty handler restores the default.
void SetFaultHandler(FaultHandler handler);

void ReportFault(std::exception_ptr fault, const char* where);

// What a thread runs: an error that would leave it, and end the process, goes to the hook instead.
//
//     thread_ = std::thread(Guarded("web requests", [this] { Run(); }));
template <class Work>
auto Guarded(const char* where, Work work) {
    return [where, work = std::move(work)]() mutable {
        try {
            work();
        } catch (...) {
            ReportCurrentFault(where);
        }
    };
}

// The message of an exception, whatever its type.
std::string FaultText(const std::exception_ptr& fault);

}  // namespace engine
