/*
 * Leads a handler from its player's id to the stored state: Player() goes through State(), which
 * gets its message by way of Account(), so either throws the 404 refusal when the player has no
 * account. Push() only queues; TakePushes() hands the queue over.
 */
#include "server/route_context.h"

#include <nlohmann/json.hpp>

#include "protocol/authenticate_payload.pb.h"
#include "server/configurations.h"

namespace server {

protos::AuthenticatePayload& RouteContext::State() {
    return Own<protos::AuthenticatePayload>();
}

protos::DataPlayer& RouteContext::Player() {
    return *State().mutable_dataplayer();
}

Document& RouteContext::Account(const std::string& playerId) {
    Document* account = world_.Documents.Find("accounts/" + playerId);
    if (!account) throw Refusal{"404", "There is no such player"};
    return *account;
}

const nlohmann::json& RouteContext::Config(std::string_view name) const {
    return world_.Configs.Get(name);
}

void RouteContext::Push(const std::string& playerId, std::string route, const google::protobuf::Message& message) {
    // A copy of the same concrete type, since the caller's message may be a temporary that is gone
    // before the queue is taken.
    const std::shared_ptr<google::protobuf::Message> copy(message.New());
    copy->CopyFrom(message);
    pushes_.push_back({playerId, std::move(route), copy});
}

}  // namespace server
