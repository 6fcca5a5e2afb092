#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <vector>

#include "services/accounts/i_login_controller.h"

namespace protos {
class GameCenterAccounts;
class SimpleResponse;
}  // namespace protos
namespace session {
class HookPool;
class IMetagameRequestHandler;
}  // namespace session

namespace services {

class AccountRecoveryHooksBuilder;

// Its requests wait in the line with all others. AccountRecoveryBuilder makes one.
class LoginController final : public ILoginController {
public:
    LoginController(session::IMetagameRequestHandler& requestHandler, const AccountRecoveryHooksBuilder& hooksBuilder,
                    std::shared_ptr<const LoginProviders::Map> providers, std::shared_ptr<foundation::ILogger> logger);
    ~LoginController() override { life_.Cancel(); }

    using ILoginController::AssociateAccountToPlayer;
    using ILoginController::GetPlayerProviders;
    using ILoginController::Login;
    using ILoginController::RecoverAccount;

    bool IsEnabled(ProviderType type) const override { return providers_->contains(type) && Of(type).IsEnabled(); }
    void AssociateProvider(ProviderType type) override;
    void DisassociateProvider(ProviderType type) override;
    void Login(ProviderType type, Success<PlayerInfoFromProvider> success, Failure failure) override;
    bool Logout(ProviderType type) override { return Of(type).Logout(); }
    bool IsLogged(ProviderType type) const override { return Of(type).IsLogged(); }
    bool IsAssociated(ProviderType type) const override { return Of(type).IsAssociated; }
    bool IsWaitingLoginResponse(ProviderType type) const override { return Of(type).IsWaitingLoginResponse(); }
    std::string GetUserId(ProviderType type) const override { return Of(type).GetUserId(); }
    void RecoverAccount(ProviderType type, Success<protos::PlayerInfoResponse> success, Failure failure) override;
    void GetPlayerProviders(Success<std::vector<ProviderType>> success, Failure failure) override;
    void AssociateAccountToPlayer(ProviderType type, Success<> success, Failure failure) override;

    void GetGameCenterAccounts(Success<protos::GameCenterAccounts> success, Failure failure);
    Outcome<protos::GameCenterAccounts> GetGameCenterAccounts();
    Outcome<protos::SimpleResponse> DissociateAccountFromPlayer(ProviderType type, const std::string& playerId);

private:
    ILoginProvider& Of(ProviderType type) const { return *providers_->at(type); }
    // The account of the first of them that leads to one; an empty answer when none does.
    void FindByFormerIdentity(ProviderType type, std::size_t first, Success<protos::PlayerInfoResponse> success,
                              Failure failure);
    // Says why not.
    bool CanAsk(ProviderType type, const Failure& failure) const;
    // A failure is logged after `what`, unless that is empty. A refused look-up has changed nothing: no reason to drop
    // what waits behind it and to log in anew.
    template <class Route>
    void Request(auto arguments, Success<typename Route::Answer> success, std::string what, Failure failure,
                 bool resyncsOnFailure = true);

    session::IMetagameRequestHandler& requestHandler_;
    std::shared_ptr<const LoginProviders::Map> providers_;
    std::shared_ptr<foundation::ILogger> logger_;
    std::shared_ptr<const session::HookPool> recoverAccountHooks_, associatedAccountHooks_;
    engine::CancellationSource life_;
};

}  // namespace services
