#pragma once

#include "engine/core/cancellation.h"
#include "engine/core/event.h"
#include "session/requests/metagame_request_handler.h"

namespace metagame {

// The game's line of requests: one for the life of the app. The start-up flow resumes it after each log-in.
class MetagameRequestQueue final : public session::MetagameRequestHandler {
public:
    MetagameRequestQueue(session::IMetagameClient& client, std::shared_ptr<session::MetagameRequestFactory> factory,
                         std::shared_ptr<session::ThreadDispatcher> dispatcher = nullptr,
                         std::shared_ptr<foundation::ILogger> logger = nullptr);

    // Sends the request that failed again after a pause, which grows from try to try. Should the connection be lost
    // meanwhile, the next log-in sends it.
    void RetryHead();

    // The new length of the line: after each request that joins it, and after each that is done.
    engine::Event<int> RequestEnqueued;
    engine::Event<int> RequestFinished;

private:
    void OnEnqueued(int size) override { RequestEnqueued.RaiseGuarded("RequestEnqueued", size); }
    void OnFinished(int size) override;
    void OnReset(session::MetagameRequest& request) override;

    session::IMetagameClient& client_;
    double pause_ = 0;  // seconds
    engine::CancellationSource retry_;
};

}  // namespace metagame
