#include "services/accounts/login_controller.h"

#include <google/protobuf/empty.pb.h>
#include <strings.h>

#include <algorithm>
#include <utility>

#include "engine/core/log.h"
#include "metagame/framework/requests.h"
#include "protocol/account-recovery/associate_account_response.pb.h"
#include "protocol/account-recovery/associate_account_to_player_args.pb.h"
#include "protocol/account-recovery/dissociate_account_from_player_args.pb.h"
#include "protocol/account-recovery/get_player_by_provider_args.pb.h"
#include "protocol/account-recovery/get_player_providers_response.pb.h"
#include "protocol/account-recovery/player_info_response.pb.h"
#include "protocol/account-recovery/simple_response.pb.h"

namespace services {
namespace {

struct ProviderName {
    ProviderType Type;
    const char* Name;
};
// The first name of a type is its own.
constexpr ProviderName ProviderNames[] = {{ProviderType::GameCenter, "GameCenter"},
                                          {ProviderType::GooglePlay, "GooglePlay"},
                                          {ProviderType::Facebook, "Facebook"},
                                          {ProviderType::SignInWithApple, "SignInWithApple"},
                                          {ProviderType::SignInWithApple, "appleid"},
                                          {ProviderType::DeviceId, "DeviceId"},
                                          {ProviderType::Dummy, "Dummy"},
                                          {ProviderType::Test, "Test"}};

constexpr char NotAvailable[] = " not available for current platform. ";

metagame::Error ProviderError(ProviderType type, const std::string& what) {
    return {"400", std::ranges::find(ProviderNames, type, &ProviderName::Type)->Name + what};
}

std::optional<ProviderType> ProviderNamed(const std::string& name) {
    for (const ProviderName& known : ProviderNames)
        if (strcasecmp(known.Name, name.c_str()) == 0) return known.Type;
    return {};
}

// Read when the request is sent.
template <class Args>
auto IdentityOf(const ILoginProvider& provider) {
    return [&provider] {
        Args args;
        args.set_provider_name(provider.GetProviderName());
        args.set_provider_user_id(provider.GetUserId());
        args.set_provider_user_token(provider.GetUserToken());
        return args;
    };
}

metagame::Error LoggedFailure(const char* what, metagame::Error error) {
    engine::LogWarning("LoginController: {}{}", what, error.Message);
    return error;
}

}  // namespace

LoginController::LoginController(session::IMetagameRequestHandler& requestHandler, LoginProviders::Map providers)
    : RecoverAccountHooks(std::make_shared<session::HookProtobufSerializer>()),
      AssociatedAccountHooks(std::make_shared<session::HookProtobufSerializer>()),
      outer_(std::exchange(current_, this)),
      requestHandler_(requestHandler),
      providers_(std::move(providers)) {}

LoginController::~LoginController() {
    life_.Cancel();
    current_ = outer_;
}

LoginController::Outcome<> LoginController::Login(ProviderType type, SignInPrompt prompt) {
    const auto signingIn = Provider(type).Login(std::move(prompt));
    const metagame::Result<> result = co_await signingIn;
    if (!result) co_return ProviderError(type, ": Failed to log in. " + result.Error.Message);
    co_return result;
}

LoginController::Outcome<protos::PlayerInfoResponse> LoginController::RecoverAccount(ProviderType type) {
    if (const auto error = WhyUnusable(type)) co_return *error;
    // Beside the line: a mistyped phrase is no reason to drop what waits there and to log in anew.
    const auto request = metagame::RequestOffQueueTask<routes::GetPlayerByProvider>(
        requestHandler_, IdentityOf<protos::GetPlayerByProviderArgs>(Provider(type)), life_.Token());
    const auto answer = co_await request;
    if (!answer) co_return LoggedFailure("Failed to recover account: ", answer.Error);
    if (!answer.Data.additional_payload().empty()) RecoverAccountHooks.CallHooks(answer.Data.additional_payload());
    SetAssociated(type, true);
    co_return answer;
}

LoginController::Outcome<> LoginController::AssociateAccountToPlayer(ProviderType type) {
    if (const auto error = WhyUnusable(type)) co_return *error;
    const auto request = metagame::RequestTask<routes::AssociateAccountToPlayer>(
        requestHandler_, IdentityOf<protos::AssociateAccountToPlayerArgs>(Provider(type)), life_.Token());
    const auto answer = co_await request;
    if (!answer) co_return LoggedFailure("Failed to associate account. ", answer.Error);
    if (!answer.Data.additional_payload().empty()) AssociatedAccountHooks.CallHooks(answer.Data.additional_payload());
    SetAssociated(type, true);
    co_return {};
}

LoginController::Outcome<> LoginController::DissociateAccountFromPlayer(ProviderType type, std::string playerId) {
    if (WhyUnusable(type)) co_return ProviderError(type, NotAvailable);
    protos::DissociateAccountFromPlayerArgs args;
    args.set_player_id(playerId);
    args.set_provider_name(Provider(type).GetProviderName());
    const auto request =
        metagame::RequestTask<routes::DissociateAccountFromPlayer>(requestHandler_, args, life_.Token());
    const auto answer = co_await request;
    if (!answer) co_return answer.Error;
    SetAssociated(type, false);
    co_return {};
}

LoginController::Outcome<std::vector<ProviderType>> LoginController::GetPlayerProviders() {
    const auto request =
        metagame::RequestTask<routes::GetPlayerProviders>(requestHandler_, google::protobuf::Empty(), life_.Token());
    const auto answer = co_await request;
    if (!answer) co_return LoggedFailure("Failed to retrieve associated accounts. ", answer.Error);

    std::vector<ProviderType> types;
    std::optional<metagame::Error> unknown;
    for (const protos::Provider& provider : answer.Data.providers()) {
        if (const auto type = ProviderNamed(provider.provider_name())) {
            types.push_back(*type);
            SetAssociated(*type, true);
        } else if (!unknown) {
            unknown.emplace("400", "Unable to retrieve provider. Requested value '" + provider.provider_name() +
                                       "' was not found.");
        }
    }
    if (unknown) co_return *unknown;
    co_return types;
}

void LoginController::SetAssociated(ProviderType type, bool isAssociated) {
    if (providers_.contains(type)) Provider(type).IsAssociated = isAssociated;
}

std::optional<metagame::Error> LoginController::WhyUnusable(ProviderType type) const {
    if (!IsEnabled(type)) return ProviderError(type, NotAvailable);
    if (GetUserId(type).empty()) return ProviderError(type, ": User not logged in. ");
    return {};
}

}  // namespace services
