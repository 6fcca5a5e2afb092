#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "analytics/catalogue/analytics_wrapper.h"

namespace foundation {
class ILogger;
}

namespace services {

using analytics::ProviderType;

// Who has signed in. Neither of the two belongs in a log.
struct PlayerInfoFromProvider {
    std::string Id;
    std::string Token;
    // As whom the game would have known them until 2026-12-27. Accounts may still be linked to these.
    std::vector<PlayerInfoFromProvider> Former = {};
};

// A place where players have an identity that outlasts their device.
class ILoginProvider {
public:
    // Either may be empty.
    using Success = std::function<void(const PlayerInfoFromProvider&)>;
    using Failure = std::function<void(const std::string& reason)>;

    virtual ~ILoginProvider() = default;

    virtual void Login(Success success, Failure failure) = 0;
    virtual bool Logout() = 0;
    virtual bool IsLogged() const = 0;
    virtual bool IsWaitingLoginResponse() const { return false; }
    virtual bool IsEnabled() const { return true; }
    // As the server knows them; empty before a sign-in.
    virtual std::string GetUserId() const { return playerInfo_.Id; }
    virtual std::string GetUserToken() const { return playerInfo_.Token; }
    const std::vector<PlayerInfoFromProvider>& FormerIdentities() const { return playerInfo_.Former; }
    virtual std::string GetProviderName() const = 0;

    // Whether the identity leads to this account, as far as this run of the game has heard.
    bool IsAssociated = false;

protected:
    PlayerInfoFromProvider playerInfo_;
};

namespace LoginProviders {

using Map = std::map<ProviderType, std::shared_ptr<ILoginProvider>>;

// Those that players can link their account to.
inline constexpr ProviderType AvailableProviders[] = {ProviderType::Facebook, ProviderType::GooglePlay,
                                                      ProviderType::SignInWithApple};

}  // namespace LoginProviders

}  // namespace services
