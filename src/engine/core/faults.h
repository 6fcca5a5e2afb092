#pragma once

#include <exception>
#include <functional>
#include <string>

namespace engine {

// Errors that nobody waits for: a failed task that was never awaited, a callback of the frame loop that threw.
// They reach this hook, which by default logs them. Cancellations never do.
using FaultHandler = std::function<void(std::exception_ptr fault, const char* where)>;

// Replaces the hook; an empty handler restores the default.
void SetFaultHandler(FaultHandler handler);

void ReportFault(std::exception_ptr fault, const char* where);

// The message of an exception, whatever its type.
std::string FaultText(const std::exception_ptr& fault);

}  // namespace engine
