/*
 * Reaches the queue and session through the provider, and ties a feature's routes and failure
 * callbacks to its client's life.
 */
#include "metagame/framework/metagame_client.h"

#include "metagame/framework/metagame_provider.h"

namespace metagame {

session::IMetagameRequestHandler& MetagameClient::Queue() const {
    return provider_.Queue();
}
session::IMetagameClient& MetagameClient::Session() const {
    return provider_.Session();
}

void MetagameClient::AnnounceRequest() const {
    provider_.BeforeRequest.Raise();
}

void MetagameClient::UnsubscribeFromRoutes() {
    // The list is emptied first, so a second call has nothing to unsubscribe.
    for (const std::string& route : std::exchange(routes_, {})) Session().Unsubscribe(route);
}

std::function<void(const MetagameError&)> MetagameClient::Living(FailureHandler failure) const {
    // Cancellation is checked when the error arrives, not when the request is made.
    return [failure = std::move(failure), life = CancellationToken()](const MetagameError& error) {
        if (!life.IsCancelled()) failure(error);
    };
}

}  // namespace metagame
