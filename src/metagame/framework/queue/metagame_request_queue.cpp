/*
 * Adds to the request handler a retry with growing pauses, events about the length of the line and
 * the failing of requests that a reset drops. A finished request sets the pause back to zero.
 */
#include "metagame/framework/queue/metagame_request_queue.h"

#include <algorithm>
#include <utility>

#include "engine/core/frame_loop.h"

namespace metagame {

MetagameRequestQueue::MetagameRequestQueue(session::IMetagameClient& client,
                                           std::shared_ptr<session::MetagameRequestFactory> factory,
                                           std::shared_ptr<session::ThreadDispatcher> dispatcher,
                                           std::shared_ptr<foundation::ILogger> logger)
    : MetagameRequestHandler(client, std::move(factory), std::move(dispatcher), std::move(logger)), client_(client) {}

void MetagameRequestQueue::RetryHead() {
    // From 0 the pauses run 1, 2, 4, 8, 16 and then stay at 16 seconds.
    pause_ = std::clamp(pause_ * 2, 1.0, 16.0);
    retry_ = engine::CancellationSource();
    const engine::Task<> wait = engine::RealDelay(pause_, retry_.Token());
    // The connection number is taken when the wait begins. A different one afterwards means a new
    // connection, whose log-in resumes the line itself.
    wait.Then([this, wait, connection = client_.ConnectionNumber()] {
        if (wait.Succeeded() && client_.IsConnected() && client_.ConnectionNumber() == connection) ResumeRequests();
    });
}

void MetagameRequestQueue::OnFinished(int size) {
    pause_ = 0;
    RequestFinished.RaiseGuarded("RequestFinished", size);
}

void MetagameRequestQueue::OnReset(session::MetagameRequest& request) {
    request.Fail({"OXI-800", "Canceled", {}});
    // An answer may still come.
    request.Cancel();
}

}  // namespace metagame
