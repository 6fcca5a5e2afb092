/*
 * Turns the device's stored account, or a newly created one, into an Authentication. Both ways
 * send the same description of the device and end in the same kind of Outcome: the account with
 * payload and server time, or the server's error. A creation also stores the record, so that the
 * next call finds it and authenticates instead.
 */
#include "metagame/framework/login/metagame_authentication_client.h"

#include <utility>

#include "analytics/app_info.h"
#include "engine/device/guid.h"
#include "foundation/storage/local_persistence_device.h"
#include "metagame/progression/match/metagame_match_builder.h"
#include "protocol/authentication/authenticate.pb.h"
#include "protocol/authentication/create_account.pb.h"
#include "protocol/routes/authentication.h"

namespace metagame {

using foundation::LocalPersistenceDevice;

protos::AuthenticateExtraArgs GetAuthenticateExtraArgs() {
    const analytics::AppInfo& app = analytics::AppInfo::Get();
    protos::AuthenticateExtraArgs args;
    args.set_platform(app.PlatformName);
    args.set_version(app.AppVersion);
    args.set_region(app.DeviceRegion);
    args.set_rules(MetagameMatchBuilder::Hash());
    return args;
}

engine::Task<MetagameAuthenticationClient::Outcome> MetagameAuthenticationClient::AuthenticateOrCreate() {
    // Not a coroutine: the record is read during the call, so an exception from Read() reaches the
    // caller before there is a task.
    auto account = accounts_.Read();
    return account ? Authenticate(*std::move(account)) : Create();
}

engine::Task<MetagameAuthenticationClient::Outcome> MetagameAuthenticationClient::Authenticate(
    foundation::AccountRecord account) {
    protos::AuthenticateArgs args;
    args.set_id(account.Id);
    args.set_security_token(account.SecurityToken);
    *args.mutable_payload() = GetAuthenticateExtraArgs();
    auto request = client_.Request<routes::Authenticate>(args);
    session::Answer<protos::AuthenticateResponse> answer = co_await request;
    if (!answer) co_return Outcome{std::nullopt, std::move(answer.Error)};

    // Has to come before the account is moved into the result.
    LocalPersistenceDevice::SetCachedPlayerId(account.Id);
    // Milliseconds become whole seconds: 5999 gives 5.
    co_return Outcome{
        Authentication{std::move(account), std::move(*answer.Value->mutable_payload()), answer.Value->time() / 1000},
        std::nullopt};
}

engine::Task<MetagameAuthenticationClient::Outcome> MetagameAuthenticationClient::Create() {
    // The id is cached before the request, so an attempt that fails is repeated with the same id,
    // not another random one.
    if (LocalPersistenceDevice::CachedPlayerId().empty())
        LocalPersistenceDevice::SetCachedPlayerId(engine::RandomGuid());
    protos::CreateAccountArgs args;
    args.set_id(LocalPersistenceDevice::CachedPlayerId());
    *args.mutable_payload() = GetAuthenticateExtraArgs();
    auto request = client_.Request<routes::CreateAccount>(args);
    session::Answer<protos::CreateAccountResponse> answer = co_await request;
    if (!answer) co_return Outcome{std::nullopt, std::move(answer.Error)};

    // The server's answer decides the id; it replaces the proposed one in the cache below.
    foundation::AccountRecord account{answer.Value->id(), answer.Value->security_token()};
    accounts_.Write(account);
    LocalPersistenceDevice::SetCachedPlayerId(account.Id);
    co_return Outcome{
        Authentication{std::move(account), std::move(*answer.Value->mutable_payload()), answer.Value->time() / 1000},
        std::nullopt};
}

}  // namespace metagame
