#include "services/accounts/login_controller.h"

#include <google/protobuf/empty.pb.h>
#include <strings.h>

#include <algorithm>
#include <optional>
#include <tuple>
#include <utility>

#include "foundation/logging/logger.h"
#include "protocol/account-recovery/associate_account_response.pb.h"
#include "protocol/account-recovery/associate_account_to_player_args.pb.h"
#include "protocol/account-recovery/dissociate_account_from_player_args.pb.h"
#include "protocol/account-recovery/get_game_center_accounts_args.pb.h"
#include "protocol/account-recovery/get_player_by_provider_args.pb.h"
#include "protocol/account-recovery/get_player_providers_response.pb.h"
#include "protocol/account-recovery/multiple_game_center_accounts.pb.h"
#include "protocol/account-recovery/player_info_response.pb.h"
#include "protocol/account-recovery/simple_response.pb.h"
#include "protocol/routes/account_recovery.h"
#include "services/accounts/account_recovery_hooks_builder.h"
#include "session/requests/imetagame_request_handler.h"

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

std::string NameOfProvider(ProviderType type) {
    const auto* const known = std::ranges::find(ProviderNames, type, &ProviderName::Type);
    return known == std::end(ProviderNames) ? std::to_string(static_cast<int>(type)) : known->Name;
}

std::optional<ProviderType> ProviderNamed(const std::string& name) {
    for (const ProviderName& known : ProviderNames)
        if (strcasecmp(known.Name, name.c_str()) == 0) return known.Type;
    return {};
}

// Read when the request is sent.
template <class Args>
auto IdentityOf(std::shared_ptr<const ILoginProvider> provider) {
    return [provider] {
        Args args;
        args.set_provider_name(provider->GetProviderName());
        args.set_provider_user_id(provider->GetUserId());
        args.set_provider_user_token(provider->GetUserToken());
        return args;
    };
}

}  // namespace

session::MetagameError ToMetagameError(LoginControllerError error, ProviderType providerType,
                                       const std::string& additionalMsg) {
    const auto message = [&]() -> std::string {
        switch (error) {
            case LoginControllerError::NotAvailable:
                return NameOfProvider(providerType) + " not available for current platform. ";
            case LoginControllerError::NotLoggedIn:
                return NameOfProvider(providerType) + ": User not logged in. ";
            case LoginControllerError::FailedToLogin:
                return NameOfProvider(providerType) + ": Failed to log in. ";
            case LoginControllerError::ProviderNotFound:
                return "Unable to retrieve provider. ";
        }
        return "Unknown error during request. ";
    };
    session::MetagameError made;
    made.Code = "400";
    made.Msg = message() + additionalMsg;
    return made;
}

LoginController::LoginController(session::IMetagameRequestHandler& requestHandler,
                                 const AccountRecoveryHooksBuilder& hooksBuilder,
                                 std::shared_ptr<const LoginProviders::Map> providers,
                                 std::shared_ptr<foundation::ILogger> logger)
    : requestHandler_(requestHandler), providers_(std::move(providers)), logger_(std::move(logger)) {
    std::tie(recoverAccountHooks_, associatedAccountHooks_) = hooksBuilder.Build();
}

template <class Route>
void LoginController::Request(auto arguments, Success<typename Route::Answer> success, std::string what,
                              Failure failure, bool resyncsOnFailure) {
    const auto answered = [success, life = life_.Token()](const typename Route::Answer& answer) {
        if (!life.IsCancelled()) success(answer);
    };
    const auto failed = [logger = logger_, what, failure](const session::MetagameError& error) {
        // A mistyped phrase is no fault of the game's.
        if (error.Code == "401" || error.Code == "429")
            logger->LogWarning("{0}: {1}{2}", "LoginController", what, error.Msg);
        else if (!what.empty())
            logger->LogError("{0}: {1}{2}", "LoginController", what, error.Msg);
        failure(error);
    };
    requestHandler_.Request<Route>(std::move(arguments), answered, failed, {.ShouldHandleError = resyncsOnFailure});
}

void LoginController::Login(ProviderType type, Success<PlayerInfoFromProvider> success, Failure failure) {
    Of(type).Login(std::move(success), [type, failure](const std::string& reason) {
        if (failure) failure(ToMetagameError(LoginControllerError::FailedToLogin, type, reason));
    });
}

void LoginController::RecoverAccount(ProviderType type, Success<protos::PlayerInfoResponse> success, Failure failure) {
    if (!CanAsk(type, failure)) return;
    const auto found = [this, type, success](const protos::PlayerInfoResponse& answer) {
        if (!answer.additional_payload().empty()) recoverAccountHooks_->CallHooks(answer.additional_payload());
        AssociateProvider(type);
        success(answer);
    };
    const auto searched = [this, type, found, failure](const protos::PlayerInfoResponse& answer) {
        if (!answer.player_id().empty()) return found(answer);
        FindByFormerIdentity(type, 0, found, failure);
    };
    Request<routes::GetPlayerByProvider>(IdentityOf<protos::GetPlayerByProviderArgs>(providers_->at(type)), searched,
                                         "Failed to recover account: ", failure, false);
}

void LoginController::FindByFormerIdentity(ProviderType type, std::size_t first,
                                           Success<protos::PlayerInfoResponse> success, Failure failure) {
    const std::vector<PlayerInfoFromProvider>& identities = Of(type).FormerIdentities();
    if (first >= identities.size()) return success({});
    protos::GetPlayerByProviderArgs args;
    args.set_provider_name(Of(type).GetProviderName());
    args.set_provider_user_id(identities[first].Id);
    args.set_provider_user_token(identities[first].Token);
    const auto next = [=, this] { FindByFormerIdentity(type, first + 1, success, failure); };
    const auto searched = [=](const protos::PlayerInfoResponse& answer) {
        answer.player_id().empty() ? next() : success(answer);
    };
    // With another phrase it is somebody else's.
    const auto refused = [=](const session::MetagameError& error) { error.Code == "401" ? next() : failure(error); };
    Request<routes::GetPlayerByProvider>(args, searched, "", refused, false);
}

void LoginController::AssociateAccountToPlayer(ProviderType type, Success<> success, Failure failure) {
    if (!CanAsk(type, failure)) return;
    const auto linked = [this, type, success](const protos::AssociateAccountResponse& answer) {
        if (!answer.additional_payload().empty()) associatedAccountHooks_->CallHooks(answer.additional_payload());
        AssociateProvider(type);
        success();
    };
    Request<routes::AssociateAccountToPlayer>(IdentityOf<protos::AssociateAccountToPlayerArgs>(providers_->at(type)),
                                              linked, "Failed to associate account. ", failure);
}

void LoginController::GetPlayerProviders(Success<std::vector<ProviderType>> success, Failure failure) {
    const auto listed = [this, success, failure](const protos::GetPlayerProvidersResponse& answer) {
        std::vector<ProviderType> types;
        for (const auto& [type, provider] : *providers_) provider->IsAssociated = false;
        for (const protos::Provider& provider : answer.providers()) {
            const std::string& name = provider.provider_name();
            if (const auto type = ProviderNamed(name)) {
                types.push_back(*type);
                AssociateProvider(*type);
            } else {
                failure(ToMetagameError(LoginControllerError::ProviderNotFound, ProviderType::Dummy,
                                        name.empty() ? "Must specify valid information for parsing in the string."
                                                     : "Requested value '" + name + "' was not found."));
            }
        }
        success(types);
    };
    Request<routes::GetPlayerProviders>(google::protobuf::Empty(), listed, "Failed to retrieve associated accounts. ",
                                        failure, false);
}

void LoginController::GetGameCenterAccounts(Success<protos::GameCenterAccounts> success, Failure failure) {
    if (!CanAsk(ProviderType::GameCenter, failure)) return;
    // The ids of the player and of their team are empty on this platform.
    const auto arguments = [provider = providers_->at(ProviderType::GameCenter)] {
        protos::GetGameCenterAccountsArgs args;
        args.set_provider_user_token(provider->GetUserToken());
        return args;
    };
    Request<routes::GetGameCenterAccounts>(arguments, success, "Failed to recover account. ", failure, false);
}

LoginController::Outcome<protos::GameCenterAccounts> LoginController::GetGameCenterAccounts() {
    return Await<protos::GameCenterAccounts>(
        [&](auto success, auto failure) { GetGameCenterAccounts(success, failure); });
}

LoginController::Outcome<protos::SimpleResponse> LoginController::DissociateAccountFromPlayer(
    ProviderType type, const std::string& playerId) {
    return Await<protos::SimpleResponse>([&](Success<protos::SimpleResponse> success, Failure failure) {
        if (!Of(type).IsEnabled() || !IsLogged(type))
            return failure(ToMetagameError(LoginControllerError::NotAvailable, type));
        protos::DissociateAccountFromPlayerArgs args;
        args.set_player_id(playerId);
        args.set_provider_name(Of(type).GetProviderName());
        const auto unlinked = [this, type, success](const protos::SimpleResponse& answer) {
            DisassociateProvider(type);
            success(answer);
        };
        Request<routes::DissociateAccountFromPlayer>(args, unlinked, "", failure);
    });
}

void LoginController::AssociateProvider(ProviderType type) {
    if (providers_->contains(type)) Of(type).IsAssociated = true;
}

void LoginController::DisassociateProvider(ProviderType type) {
    if (providers_->contains(type)) Of(type).IsAssociated = false;
}

bool LoginController::CanAsk(ProviderType type, const Failure& failure) const {
    const bool isEnabled = Of(type).IsEnabled();
    // A service may still be signed in from an earlier run, and have told this one nothing about its user.
    if (isEnabled && IsLogged(type) && !GetUserId(type).empty()) return true;
    failure(ToMetagameError(isEnabled ? LoginControllerError::NotLoggedIn : LoginControllerError::NotAvailable, type));
    return false;
}

}  // namespace services
