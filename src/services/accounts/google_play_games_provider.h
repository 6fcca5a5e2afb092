#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "services/accounts/login_provider.h"

namespace services {

struct PlayGamesClientConfiguration {
    bool RequestServerAuthCode = true, ForceRefresh = false;
    bool RequestIdToken = true;
    std::vector<std::string> OauthScopes = {"email"};
};

// What the provider needs of the game service's library. It calls back on the main thread, and never after its end.
class IPlayGamesSdk {
public:
    struct User {
        std::string Id, Email, IdToken;
        std::vector<PlayerInfoFromProvider> Former = {};
    };
    // The error of a sign-in that the player has called off.
    static constexpr char Cancelled[] = "Cancelled";

    virtual ~IPlayGamesSdk() = default;

    // Even its debug log must name no token and no address.
    virtual void Activate(const PlayGamesClientConfiguration& configuration, bool debugLogEnabled) = 0;
    virtual void Authenticate(std::function<void(bool success, const std::string& error)> callback) = 0;
    virtual bool IsAuthenticated() const = 0;
    virtual User LocalUser() const = 0;
    virtual void SignOut() = 0;
};

class GooglePlayGamesProvider final : public ILoginProvider {
public:
    // Throws when the configuration asks for no ID token.
    GooglePlayGamesProvider(std::unique_ptr<IPlayGamesSdk> sdk, std::shared_ptr<foundation::ILogger> logger,
                            const PlayGamesClientConfiguration& configuration = {});

    void Login(Success success, Failure failure) override;
    bool Logout() override;
    bool IsLogged() const override { return sdk_->IsAuthenticated(); }
    bool IsWaitingLoginResponse() const override { return isWaitingLoginResponse_; }
    // The server knows these players by their address.
    std::string GetUserId() const override { return GetUserEmail(); }
    std::string GetProviderName() const override { return "googleplay"; }
    const std::string& GetUserEmail() const { return email_; }

private:
    // Returns the reason.
    std::string LogFailure(const std::string& error) const;

    std::unique_ptr<IPlayGamesSdk> sdk_;
    std::shared_ptr<foundation::ILogger> logger_;
    std::string email_;
    bool isWaitingLoginResponse_ = false;
};

}  // namespace services
