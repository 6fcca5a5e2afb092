/*
 * Brings errors that nobody catches to a single hook, or to the log when no hook is set. The kind
 * of an error is found by throwing it again and catching it by type.
 */
#include "engine/core/faults.h"

#include <mutex>

#include "engine/core/cancellation.h"
#include "engine/core/log.h"

namespace engine {
namespace {

std::mutex handling;
FaultHandler currentHandler;

// Returns a copy, so the hook runs outside the lock and may itself call SetFaultHandler.
FaultHandler Handler() {
    const std::lock_guard lock(handling);
    return currentHandler;
}

bool IsCancellation(const std::exception_ptr& fault) {
    try {
        std::rethrow_exception(fault);
    } catch (const TaskCancelled&) {
        return true;
    } catch (...) {
        return false;
    }
}

}  // namespace

void SetFaultHandler(FaultHandler handler) {
    const std::lock_guard lock(handling);
    currentHandler = std::move(handler);
}

std::string FaultText(const std::exception_ptr& fault) {
    try {
        std::rethrow_exception(fault);
    } catch (const std::exception& error) {
        return error.what();
    } catch (...) {
        return "unknown error";
    }
}

void ReportFault(std::exception_ptr fault, const char* where) {
    // The null test comes first, since rethrowing a null pointer is undefined.
    if (!fault || IsCancellation(fault)) return;
    if (const FaultHandler handler = Handler())
        handler(fault, where);
    else
        WriteLog(LogLevel::Exception, fmt::format("{}: {}", where, FaultText(fault)));
}

void ReportCurrentFault(const char* where) {
    ReportFault(std::current_exception(), where);
}

}  // namespace engine
