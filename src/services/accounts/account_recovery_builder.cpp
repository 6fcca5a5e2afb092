/*
 * Collects what a LoginController needs and makes one. The constructor sets a default hooks
 * builder and takes the map of login providers, for which DefaultProviders offers a ready set. The
 * methods in between change these settings and return the builder, so that calls can be chained,
 * and Build passes the result on.
 */
#include "services/accounts/account_recovery_builder.h"

#include <stdexcept>
#include <utility>

#include "services/accounts/dummy_provider.h"
#include "services/accounts/facebook_provider.h"
#include "services/accounts/google_play_games_provider.h"
#include "services/accounts/phrase_sign_in.h"
#include "services/accounts/plain_providers.h"

namespace services {

AccountRecoveryBuilder::AccountRecoveryBuilder(session::IMetagameRequestHandler& requestHandler,
                                               LoginProviders::Map providers,
                                               std::shared_ptr<foundation::ILogger> logger)
    : requestHandler_(requestHandler),
      hooksBuilder_(std::make_shared<session::HookProtobufSerializer>()),
      providers_(std::make_shared<LoginProviders::Map>(std::move(providers))),
      logger_(std::move(logger)) {}

LoginProviders::Map AccountRecoveryBuilder::DefaultProviders(const std::shared_ptr<foundation::ILogger>& logger) {
    return {
        {ProviderType::SignInWithApple, std::make_shared<NotAvailableProvider>("SignInWithAppleProvider", logger)},
        {ProviderType::Facebook, std::make_shared<FacebookProvider>(MakeFacebookStandIn(), logger)},
        {ProviderType::GameCenter, std::make_shared<NotAvailableProvider>("GameCenterProvider", logger)},
        {ProviderType::GooglePlay, std::make_shared<GooglePlayGamesProvider>(MakePlayGamesStandIn(), logger)},
        {ProviderType::DeviceId, std::make_shared<DeviceIdProvider>()},
    };
}

AccountRecoveryBuilder& AccountRecoveryBuilder::EnableTests(PlayerInfoFromProvider testAccount) {
    // emplace never replaces an entry, so this throws on a second call, and also when the map
    // given to the constructor had a Test provider.
    if (!providers_->emplace(ProviderType::Test, std::make_shared<TestProvider>(std::move(testAccount))).second)
        throw std::logic_error("Tests are enabled already");
    return *this;
}

AccountRecoveryBuilder& AccountRecoveryBuilder::UseAccountRecoveryHooksBuilder(
    AccountRecoveryHooksBuilder hooksBuilder) {
    // Takes the place of the HookProtobufSerializer that the constructor made.
    hooksBuilder_ = std::move(hooksBuilder);
    return *this;
}

AccountRecoveryBuilder& AccountRecoveryBuilder::UseDummyProvider(foundation::FilePersistency persistency) {
    (*providers_)[ProviderType::Dummy] = std::make_shared<DummyProvider>(std::move(persistency));
    // Unlike EnableTests, a second call is allowed, and its provider replaces the earlier one.
    return *this;
}

// Moves nothing out of the builder, so it can be called again; such controllers are given the same
// hooks builder, providers and logger.
std::unique_ptr<LoginController> AccountRecoveryBuilder::Build() const {
    return std::make_unique<LoginController>(requestHandler_, hooksBuilder_, providers_, logger_);
}

}  // namespace services
