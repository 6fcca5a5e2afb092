#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "services/accounts/login_provider.h"

namespace services {

// What the provider needs of the social network's library. It calls back on the main thread, and never after its end.
class IFacebookSdk {
public:
    struct LoginResult {
        PlayerInfoFromProvider AccessToken{};
        std::string Error{};
        bool Cancelled = false;
        std::string RawResult{};
    };
    using LoginCallback = std::function<void(const std::optional<LoginResult>&)>;

    virtual ~IFacebookSdk() = default;

    virtual bool IsInitialized() const = 0;
    virtual void Init(std::function<void()> onInitComplete) = 0;
    virtual void ActivateApp() = 0;
    virtual void SetAdvertiserTrackingEnabled(bool enabled) = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual std::optional<PlayerInfoFromProvider> CurrentAccessToken() const = 0;
    virtual void LogInWithReadPermissions(const std::vector<std::string>& permissions, LoginCallback callback) = 0;
    virtual void LogOut() = 0;
};

class FacebookProvider final : public ILoginProvider {
public:
    static inline const std::vector<std::string> DefaultPermissions = {"public_profile", "email"};

    FacebookProvider(std::shared_ptr<IFacebookSdk> sdk, std::shared_ptr<foundation::ILogger> logger,
                     std::vector<std::string> permissions = DefaultPermissions);

    void Login(Success success, Failure failure) override;
    bool Logout() override;
    bool IsLogged() const override { return sdk_->IsLoggedIn(); }
    bool IsWaitingLoginResponse() const override { return isWaitingLoginResponse_; }
    std::string GetProviderName() const override { return "facebook"; }

private:
    void OnInitComplete() const;
    // Logs the reason too; empty for a result that signs somebody in.
    std::string WhyFailed(const std::optional<IFacebookSdk::LoginResult>& result) const;

    std::shared_ptr<IFacebookSdk> sdk_;
    std::shared_ptr<foundation::ILogger> logger_;
    std::vector<std::string> permissions_;
    bool isWaitingLoginResponse_ = false;
};

}  // namespace services
