/*
 * Keeps the connection flag and number, raises the status events and answers requests without any
 * network.
 */
#include "session/testing/default_fallback_metagame_client.h"

namespace session {

void DefaultFallbackMetagameClient::Connect() {
    isConnected_ = true;
    // Counted before the event, so that listeners already see the new connection.
    ++connections_;
    status_->OnConnectedEvent.Raise(*this);
}

void DefaultFallbackMetagameClient::Reconnect() {
    isConnected_ = true;
    ++connections_;
    status_->OnReconnectedEvent.Raise(*this);
}

void DefaultFallbackMetagameClient::Disconnect() {
    isConnected_ = false;
    status_->OnDisconnectedEvent.Raise(*this, {});
}

void DefaultFallbackMetagameClient::Send(const std::string&, const google::protobuf::Message&,
                                         const google::protobuf::Message&, MessageHandler, ErrorHandler failure,
                                         std::uint64_t) {
    // Runs before Send returns, so the caller has to be ready for it.
    if (failure) failure({"404", "Route mock not found", {}});
}

}  // namespace session
