#pragma once

#include <map>
#include <memory>
#include <string>
#include <utility>

#include "engine/core/cancellation.h"
#include "foundation/storage/file_persistency.h"
#include "services/accounts/login_provider.h"

namespace services {

// Stands in for an outside sign-in service. The player's phrase is stretched into a token, which is the same on every
// device; the game's server checks it. The phrase itself goes nowhere.
class PhraseProvider final : public ILoginProvider {
public:
    explicit PhraseProvider(std::string name) : name_(std::move(name)) {}
    ~PhraseProvider() override { life_.Cancel(); }

    std::string GetProviderName() const override { return name_; }
    engine::Task<metagame::Result<>> Login(SignInPrompt prompt) override;

private:
    std::string name_;
    engine::CancellationSource life_;
};

// For what only other systems have.
class NotAvailableProvider final : public ILoginProvider {
public:
    bool IsEnabled() const override { return false; }
    std::string GetProviderName() const override { return {}; }
    engine::Task<metagame::Result<>> Login(SignInPrompt) override;
};

// The server knows it, but no device signs in with it.
class DeviceIdProvider final : public ILoginProvider {
public:
    std::string GetProviderName() const override { return "deviceid"; }
    engine::Task<metagame::Result<>> Login(SignInPrompt) override;
};

// For developers: takes what is typed as it is, and remembers it. Servers accept it only with "AllowTestAccounts".
class DummyProvider final : public ILoginProvider {
public:
    explicit DummyProvider(foundation::FilePersistency persistency);
    ~DummyProvider() override { life_.Cancel(); }

    std::string GetProviderName() const override { return "dummy"; }
    engine::Task<metagame::Result<>> Login(SignInPrompt prompt) override;
    void Logout() override;

private:
    foundation::FilePersistency persistency_;
    engine::CancellationSource life_;
};

// Always signed in, as whom a test says. The server checks its token like any other.
class TestProvider final : public ILoginProvider {
public:
    explicit TestProvider(PlayerInfoFromProvider account) { user_ = std::move(account); }

    std::string GetProviderName() const override { return "facebook"; }
    engine::Task<metagame::Result<>> Login(SignInPrompt) override { co_return {}; }
    void Logout() override {}
};

namespace LoginProviders {

using Map = std::map<ProviderType, std::unique_ptr<ILoginProvider>>;

// Those that players can link their account to.
inline constexpr ProviderType AvailableProviders[] = {ProviderType::Facebook, ProviderType::GooglePlay,
                                                      ProviderType::SignInWithApple};
Map DefaultProviders();

}  // namespace LoginProviders

}  // namespace services
