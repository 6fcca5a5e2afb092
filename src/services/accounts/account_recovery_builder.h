#pragma once

#include <memory>

#include "foundation/logging/logger.h"
#include "foundation/storage/file_persistency.h"
#include "services/accounts/account_recovery_hooks_builder.h"
#include "services/accounts/login_controller.h"

namespace services {

//     const auto logins = AccountRecoveryBuilder(queue).UseDummyProvider(file).Build();
class AccountRecoveryBuilder {
public:
    explicit AccountRecoveryBuilder(session::IMetagameRequestHandler& requestHandler,
                                    LoginProviders::Map providers = DefaultProviders(foundation::Logger::Default()),
                                    std::shared_ptr<foundation::ILogger> logger = foundation::Logger::Default());

    // Starts the services behind them.
    static LoginProviders::Map DefaultProviders(const std::shared_ptr<foundation::ILogger>& logger);

    // No test account is built in. Throws when there is one already.
    AccountRecoveryBuilder& EnableTests(PlayerInfoFromProvider testAccount);
    AccountRecoveryBuilder& UseAccountRecoveryHooksBuilder(AccountRecoveryHooksBuilder hooksBuilder);
    AccountRecoveryBuilder& UseDummyProvider(foundation::FilePersistency persistency);
    // All that it builds share their providers.
    std::unique_ptr<LoginController> Build() const;

private:
    session::IMetagameRequestHandler& requestHandler_;
    AccountRecoveryHooksBuilder hooksBuilder_;
    std::shared_ptr<LoginProviders::Map> providers_;
    std::shared_ptr<foundation::ILogger> logger_;
};

}  // namespace services
