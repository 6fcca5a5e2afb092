#pragma once

#include <optional>
#include <string>
#include <vector>

#include "services/accounts/login_providers.h"
#include "session/hooks/hook_pool.h"

namespace protos {
class PlayerInfoResponse;
}
namespace session {
class IMetagameRequestHandler;
}

namespace services {

// Links the game's account to the player's identities, and finds the account that an identity leads to. Choosing
// between two accounts is the caller's matter. It outlasts restarts of the game.
class LoginController {
public:
    template <class T = void>
    using Outcome = engine::Task<metagame::Result<T>>;

    explicit LoginController(session::IMetagameRequestHandler& requestHandler,
                             LoginProviders::Map providers = LoginProviders::DefaultProviders());
    ~LoginController();
    // The one made last; there is one as long as the game runs.
    static LoginController& Current() { return *current_; }

    // These two take any type; all others need one that it has a provider for.
    bool IsEnabled(ProviderType type) const { return providers_.contains(type) && Provider(type).IsEnabled(); }
    bool IsAssociated(ProviderType type) const { return IsEnabled(type) && Provider(type).IsAssociated; }
    bool IsLogged(ProviderType type) const { return Provider(type).IsLogged(); }
    std::string GetUserId(ProviderType type) const { return Provider(type).GetUserId(); }

    // On this device alone; the server hears of none of them.
    Outcome<> Login(ProviderType type, SignInPrompt prompt);
    void Logout(ProviderType type) { Provider(type).Logout(); }
    void DisassociateProvider(ProviderType type) { SetAssociated(type, false); }

    // The account that the signed-in identity leads to; its id is empty when there is none. Either way the provider
    // counts as associated afterwards.
    Outcome<protos::PlayerInfoResponse> RecoverAccount(ProviderType type);
    Outcome<> AssociateAccountToPlayer(ProviderType type);
    Outcome<> DissociateAccountFromPlayer(ProviderType type, std::string playerId);
    // Marks those that the server lists as associated, and clears no mark.
    Outcome<std::vector<ProviderType>> GetPlayerProviders();

    // Called with what the server sends along with its answer.
    session::HookPool RecoverAccountHooks, AssociatedAccountHooks;

private:
    ILoginProvider& Provider(ProviderType type) const { return *providers_.at(type); }
    void SetAssociated(ProviderType type, bool isAssociated);
    std::optional<metagame::Error> WhyUnusable(ProviderType type) const;

    static inline LoginController* current_ = nullptr;
    LoginController* const outer_;
    session::IMetagameRequestHandler& requestHandler_;
    const LoginProviders::Map providers_;
    engine::CancellationSource life_;
};

}  // namespace services
