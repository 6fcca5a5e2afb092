/*
 * Sorts a failed queued request by its error code and picks one of four reactions. Two fixed codes
 * are tested before the general check for critical errors, so they keep their own reactions. In
 * the first three cases the queue is reset before the reaction runs, so what the reaction enqueues
 * isn't swept away with the old requests.
 */
#include "metagame/framework/queue/metagame_error_handler.h"

#include <utility>

#include "analytics/services/crashlytics_wrapper.h"
#include "metagame/framework/queue/metagame_request_queue.h"
#include "session/requests/error_handler.h"

namespace metagame {

MetagameErrorHandler::MetagameErrorHandler(MetagameRequestQueue& queue, Reactions reactions)
    : queue_(queue), reactions_(std::move(reactions)) {}

void MetagameErrorHandler::HandleQueuedRequestFailed(const session::MetagameRequest&,
                                                     const session::MetagameError& error) {
    const auto run = [](const auto& reaction, const auto&... arguments) {
        if (reaction) reaction(arguments...);
    };
    const std::string code = error.Code;
    analytics::CrashlyticsWrapper::Log("<MetagameErrorHandler> ResetQueue " + code);
    if (code == "OXI-010") {
        queue_.ResetQueue();
        run(reactions_.ForceUpdate);
    } else if (code == "OXI-503") {
        queue_.ResetQueue();
        run(reactions_.Maintenance);
    } else if (session::IsCriticalError(error)) {
        queue_.ResetQueue();
        run(reactions_.Resync, code);
    } else {
        // The head of the queue stays in place here and is sent again after a pause.
        run(reactions_.Retry, code);
        queue_.RetryHead();
    }
}

}  // namespace metagame
