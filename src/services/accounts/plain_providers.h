#pragma once

#include <memory>
#include <string>
#include <utility>

#include "foundation/logging/logger.h"
#include "services/accounts/login_provider.h"

// The providers that ask no service and no player.
namespace services {

// For what only other systems have. Whoever uses it has not asked IsEnabled, and finds that in the log.
class NotAvailableProvider final : public ILoginProvider {
public:
    NotAvailableProvider(std::string name, std::shared_ptr<foundation::ILogger> logger)
        : name_(std::move(name)), logger_(std::move(logger)) {}

    void Login(Success, Failure failure) override {
        Refuse<bool>();
        if (failure) failure("Not available for the current platform");
    }
    bool Logout() override { return Refuse<bool>(); }
    bool IsLogged() const override { return Refuse<bool>(); }
    bool IsWaitingLoginResponse() const override { return Refuse<bool>(); }
    bool IsEnabled() const override { return false; }
    std::string GetUserId() const override { return Refuse<std::string>(); }
    std::string GetUserToken() const override { return Refuse<std::string>(); }
    std::string GetProviderName() const override { return Refuse<std::string>(); }

private:
    template <class Nothing>
    Nothing Refuse() const {
        logger_->LogError("{0}: Not available for the current platform", name_);
        return {};
    }

    std::string name_;
    std::shared_ptr<foundation::ILogger> logger_;
};

// The server knows it, but no device signs in with it.
class DeviceIdProvider final : public ILoginProvider {
public:
    void Login(Success, Failure failure) override {
        if (failure) failure("This provider is not enabled for this platform");
    }
    bool Logout() override { return true; }
    bool IsLogged() const override { return false; }
    std::string GetProviderName() const override { return "deviceid"; }
};

// Always signed in, as whom a test says. The server checks its token like any other.
class TestProvider final : public ILoginProvider {
public:
    explicit TestProvider(PlayerInfoFromProvider account) { playerInfo_ = std::move(account); }

    void Login(Success success, Failure) override {
        if (success) success(playerInfo_);
    }
    bool Logout() override { return true; }
    bool IsLogged() const override { return true; }
    std::string GetProviderName() const override { return "facebook"; }
};

}  // namespace services
