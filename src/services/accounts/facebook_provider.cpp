#include "services/accounts/facebook_provider.h"

#include <utility>

#include "analytics/pipeline/analytics.h"
#include "foundation/logging/logger.h"
#include "foundation/util/text_case.h"

namespace services {

FacebookProvider::FacebookProvider(std::shared_ptr<IFacebookSdk> sdk, std::shared_ptr<foundation::ILogger> logger,
                                   std::vector<std::string> permissions)
    : sdk_(std::move(sdk)), logger_(std::move(logger)), permissions_(std::move(permissions)) {
    if (sdk_->IsInitialized())
        OnInitComplete();
    else
        sdk_->Init([this] { OnInitComplete(); });
}

void FacebookProvider::OnInitComplete() const {
    sdk_->ActivateApp();
    if (!analytics::Analytics::Exists()) return;
    analytics::Analytics::Current().AddTrackingConsentListener([weak = std::weak_ptr(sdk_)](bool consent) {
        if (const auto sdk = weak.lock(); sdk && sdk->IsInitialized()) sdk->SetAdvertiserTrackingEnabled(consent);
    });
}

void FacebookProvider::Login(Success success, Failure failure) {
    if (const auto current = sdk_->CurrentAccessToken(); current && sdk_->IsLoggedIn()) {
        if (playerInfo_.Id.empty()) playerInfo_ = *current;
        if (success) success(playerInfo_);
        return;
    }
    isWaitingLoginResponse_ = true;
    sdk_->LogInWithReadPermissions(permissions_, [this, success, failure](const auto& result) {
        if (const std::string reason = WhyFailed(result); !reason.empty()) {
            if (failure) failure(reason);
        } else if (sdk_->IsLoggedIn()) {
            logger_->LogDebug("{0}: Successfully logged to Facebook", "FacebookProvider");
            playerInfo_ = result->AccessToken;
            if (success) success(playerInfo_);
        }
        isWaitingLoginResponse_ = false;
    });
}

std::string FacebookProvider::WhyFailed(const std::optional<IFacebookSdk::LoginResult>& result) const {
    const auto lacks = [this](const std::string& what) {
        logger_->LogError("{0}: Failed to login on Facebook: Error message: {1} was null.", "FacebookProvider", what);
        return what + " was null";
    };
    if (!result) return lacks("ILoginResult");
    if (!result->Error.empty()) {
        logger_->LogError("{0}: Failed to login on Facebook. Error message: {1}", "FacebookProvider", result->Error);
        return result->Error;
    }
    if (result->Cancelled || result->RawResult.empty()) return "Cancelled";
    if (foundation::IsBlank(result->AccessToken.Token)) return lacks("AccessToken");
    if (foundation::IsBlank(result->AccessToken.Id)) return lacks("UserId");
    return {};
}

bool FacebookProvider::Logout() {
    sdk_->LogOut();
    return true;
}

}  // namespace services
