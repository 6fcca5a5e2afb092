#pragma once

#include <functional>
#include <optional>
#include <string>

#include "analytics/catalogue/analytics_wrapper.h"
#include "engine/core/task.h"
#include "metagame/framework/result.h"

namespace services {

using analytics::ProviderType;

// Who has signed in. Neither of the two belongs in a log.
struct PlayerInfoFromProvider {
    std::string Id;
    std::string Token;
};

// Asks the player for a name and its secret; nothing when they decline.
using SignInPrompt = std::function<engine::Task<std::optional<PlayerInfoFromProvider>>()>;

// A place where players have an identity that outlasts their device.
class ILoginProvider {
public:
    virtual ~ILoginProvider() = default;

    virtual bool IsEnabled() const { return true; }
    // As the server knows it.
    virtual std::string GetProviderName() const = 0;
    virtual engine::Task<metagame::Result<>> Login(SignInPrompt prompt) = 0;
    virtual void Logout() { user_.reset(); }

    bool IsLogged() const { return user_.has_value(); }
    std::string GetUserId() const { return user_ ? user_->Id : ""; }
    std::string GetUserToken() const { return user_ ? user_->Token : ""; }

    // Whether the identity leads to this account, as far as this run of the game has heard.
    bool IsAssociated = false;

protected:
    std::optional<PlayerInfoFromProvider> user_;
};

}  // namespace services
