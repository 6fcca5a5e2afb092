/*
 * Judges a failed request, empties the queue if the error is critical, and in either case hands
 * the abort callback to the dispatcher.
 */
#include "session/requests/error_handler.h"

#include <algorithm>
#include <utility>

#include "foundation/logging/logger.h"
#include "session/dispatch/thread_dispatcher.h"

namespace session {

bool IsCriticalError(const MetagameError& error) {
    const std::string& code = error.Code;
    const bool numbered =
        code.size() >= 3 && std::all_of(code.end() - 3, code.end(), [](char c) { return c >= '0' && c <= '9'; });
    // PIT-302 without a message isn't critical; PIT-404 or TASK-FAILED is. Testing numbered first
    // keeps the index valid for codes shorter than three characters.
    return !numbered || code[code.size() - 3] >= '4' || !error.Msg.empty();
}

ErrorHandler::ErrorHandler(IMetagameClientQueueWriteAccess& queue, std::shared_ptr<ThreadDispatcher> dispatcher,
                           std::shared_ptr<foundation::ILogger> logger, AbortCallback abortCallback)
    : queue_(queue), dispatcher_(std::move(dispatcher)), logger_(std::move(logger)), abort_(std::move(abortCallback)) {}

void ErrorHandler::HandleQueuedRequestFailed(const MetagameRequest& request, const MetagameError& error) {
    // Keeps the request alive until the callback has run, even if ResetQueue drops it from the
    // line.
    const auto failed = request.shared_from_this();
    if (IsCriticalError(error)) {
        logger_->LogWarning("<MetagameRequestHandler> Invalid queued request {0} in context. Invoking abort callback.",
                            request.ToString());
        queue_.ResetQueue();
    }
    dispatcher_->Dispatch([abort = abort_, failed, error] { abort(*failed, error); });
}

}  // namespace session
