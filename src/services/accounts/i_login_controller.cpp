#include "services/accounts/i_login_controller.h"

#include "protocol/account-recovery/player_info_response.pb.h"

namespace services {

ILoginController::Outcome<PlayerInfoFromProvider> ILoginController::Login(ProviderType type) {
    return Await<PlayerInfoFromProvider>([&](auto success, auto failure) { Login(type, success, failure); });
}

ILoginController::Outcome<protos::PlayerInfoResponse> ILoginController::RecoverAccount(ProviderType type) {
    return Await<protos::PlayerInfoResponse>(
        [&](auto success, auto failure) { RecoverAccount(type, success, failure); });
}

ILoginController::Outcome<std::vector<ProviderType>> ILoginController::GetPlayerProviders() {
    return Await<std::vector<ProviderType>>([&](auto success, auto failure) { GetPlayerProviders(success, failure); });
}

ILoginController::Outcome<> ILoginController::AssociateAccountToPlayer(ProviderType type) {
    return Await([&](auto success, auto failure) { AssociateAccountToPlayer(type, success, failure); });
}

void ILoginController::ChangeAccount(std::optional<ProviderType> foundBy) {
    for (const ProviderType type : LoginProviders::AvailableProviders) {
        if (type == foundBy) {
            AssociateProvider(type);
        } else {
            DisassociateProvider(type);
            if (IsEnabled(type)) Logout(type);
        }
    }
}

}  // namespace services
