#pragma once

#include <functional>
#include <string>

#include "session/requests/imetagame_request_handler.h"

namespace metagame {

class MetagameRequestQueue;

// What becomes of the game when a queued request fails: an update is due, the servers are being looked after, the
// request is tried again, or client and server no longer agree and have to start from a new log-in.
class MetagameErrorHandler final : public session::IErrorHandler {
public:
    struct Reactions {
        std::function<void()> ForceUpdate;
        std::function<void()> Maintenance;
        std::function<void(const std::string& code)> Retry;
        std::function<void(const std::string& code)> Resync;
    };

    // Any reaction may be empty.
    MetagameErrorHandler(MetagameRequestQueue& queue, Reactions reactions);

    void HandleQueuedRequestFailed(const session::MetagameRequest& request,
                                   const session::MetagameError& error) override;

private:
    MetagameRequestQueue& queue_;
    Reactions reactions_;
};

}  // namespace metagame
