#include "services/accounts/google_play_games_provider.h"

#include <stdexcept>
#include <utility>

#include "foundation/logging/logger.h"

namespace services {

GooglePlayGamesProvider::GooglePlayGamesProvider(std::unique_ptr<IPlayGamesSdk> sdk,
                                                 std::shared_ptr<foundation::ILogger> logger,
                                                 const PlayGamesClientConfiguration& configuration)
    : sdk_(std::move(sdk)), logger_(std::move(logger)) {
    if (!configuration.RequestIdToken)
        throw std::invalid_argument("PlayGamesClientConfiguration MUST be build with RequestIdToken()");
    sdk_->Activate(configuration, true);
}

void GooglePlayGamesProvider::Login(Success success, Failure failure) {
    isWaitingLoginResponse_ = true;
    sdk_->Authenticate([this, success, failure](bool isSignedIn, const std::string& error) {
        if (isSignedIn) {
            logger_->LogDebug("{0}: Successfully logged to Google Play Games", "GooglePlayGamesProvider");
            const IPlayGamesSdk::User user = sdk_->LocalUser();
            playerInfo_ = {user.Id, user.IdToken, user.Former};
            email_ = user.Email;
            if (success) success(playerInfo_);
        } else {
            const std::string reason = LogFailure(error);
            if (failure) failure(reason);
        }
        isWaitingLoginResponse_ = false;
    });
}

std::string GooglePlayGamesProvider::LogFailure(const std::string& error) const {
    if (error.empty()) {
        const std::string reason = "Authenticate result was false and error message was empty";
        logger_->LogError("{0}: Failed to login. Error: {1}", "GooglePlayGamesProvider", reason);
        return reason;
    }
    if (error != IPlayGamesSdk::Cancelled)
        logger_->LogError("{0}: Failed to login. Error message: {1}", "GooglePlayGamesProvider", error);
    return error;
}

bool GooglePlayGamesProvider::Logout() {
    sdk_->SignOut();
    return true;
}

}  // namespace services
