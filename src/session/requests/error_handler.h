#pragma once

#include <functional>
#include <memory>

#include "session/requests/imetagame_request_handler.h"

namespace foundation {
class ILogger;
}

namespace session {

class ThreadDispatcher;

// Whether a failure means that client and server no longer agree. It does unless its code ends in three digits below
// 400 and it has no message.
bool IsCriticalError(const MetagameError& error);

// The library's own policy for failed requests. A critical error empties the line; in any case the abort callback is
// called a frame later, and a request that failed without being critical waits at the head for its next chance.
class ErrorHandler final : public IErrorHandler {
public:
    using AbortCallback = std::function<void(const MetagameRequest&, const MetagameError&)>;

    ErrorHandler(IMetagameClientQueueWriteAccess& queue, std::shared_ptr<ThreadDispatcher> dispatcher,
                 std::shared_ptr<foundation::ILogger> logger, AbortCallback abortCallback);

    void HandleQueuedRequestFailed(const MetagameRequest& request, const MetagameError& error) override;

private:
    IMetagameClientQueueWriteAccess& queue_;
    std::shared_ptr<ThreadDispatcher> dispatcher_;
    std::shared_ptr<foundation::ILogger> logger_;
    AbortCallback abort_;
};

}  // namespace session
