/*
 * Asks the server for a new account on another server or for a switch to an existing one, and
 * gives the caller the id and security token from the answer. Nothing is stored here, so using
 * them is up to the caller.
 */
#include "metagame/framework/player/metagame_server_client.h"

#include "metagame/framework/login/metagame_authentication_client.h"
#include "protocol/authentication/authenticate.pb.h"
#include "protocol/authentication/create_account.pb.h"
#include "protocol/routes/server.h"

namespace metagame {

namespace {

// Serves both requests, since they are answered with the same message. The callback gets
// references into that message and must copy the strings to keep them.
auto Deliver(MetagameServerClient::AccountCallback success) {
    return [success = std::move(success)](const protos::CreateAccountResponse& account) {
        if (success) success(account.id(), account.security_token());
    };
}

}  // namespace

void MetagameServerClient::CreateAdditionalAccount(std::int32_t serverNum, AccountCallback success,
                                                   FailureCallback failure) {
    protos::CreateAccountArgs args;
    *args.mutable_payload() = GetAuthenticateExtraArgs();
    args.set_server(serverNum);
    Request<routes::CreateAdditionalAccount>(args, Deliver(std::move(success)), std::move(failure));
}

void MetagameServerClient::SwitchAccount(const std::string& playerId, AccountCallback success,
                                         FailureCallback failure) {
    protos::SwitchAccountArgs args;
    args.set_playerid(playerId);
    Request<routes::SwitchAccount>(args, Deliver(std::move(success)), std::move(failure));
}

}  // namespace metagame
