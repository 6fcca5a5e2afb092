#include "services/accounts/login_providers.h"

#include <openssl/evp.h>

#include <algorithm>
#include <array>
#include <cstdint>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/device/hash.h"

namespace services {

using metagame::Error;
using metagame::Result;

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(PlayerInfoFromProvider, Id, Token)

namespace {

// Makes each guess at a phrase costly, also for whoever gets hold of the server's files.
constexpr int StretchRounds = 100'000;

std::string TokenOf(const std::string& phrase, const std::string& salt) {
    std::array<std::uint8_t, 32> token{};
    if (!PKCS5_PBKDF2_HMAC(phrase.data(), static_cast<int>(phrase.size()),
                           reinterpret_cast<const unsigned char*>(salt.data()), static_cast<int>(salt.size()),
                           StretchRounds, EVP_sha256(), static_cast<int>(token.size()), token.data()))
        throw std::runtime_error("No token could be made of the phrase");
    return engine::ToHex(token);
}

}  // namespace

engine::Task<Result<>> PhraseProvider::Login(SignInPrompt prompt) {
    if (IsLogged()) co_return {};
    const auto asking = engine::WithToken(prompt(), life_.Token());
    std::optional<PlayerInfoFromProvider> typed = co_await asking;
    if (!typed) co_return Error("Cancelled");
    // Keyboards of phones begin with a capital by themselves.
    std::ranges::transform(typed->Id, typed->Id.begin(),
                           [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c; });
    typed->Token = TokenOf(typed->Token, name_ + "\n" + typed->Id);
    user_ = std::move(typed);
    co_return {};
}

engine::Task<Result<>> NotAvailableProvider::Login(SignInPrompt) {
    co_return Error("Not available for the current platform");
}

engine::Task<Result<>> DeviceIdProvider::Login(SignInPrompt) {
    co_return Error("This provider is not enabled for this platform");
}

DummyProvider::DummyProvider(foundation::FilePersistency persistency) : persistency_(std::move(persistency)) {
    user_ = persistency_.ReadObject<PlayerInfoFromProvider>();
}

engine::Task<Result<>> DummyProvider::Login(SignInPrompt prompt) {
    if (IsLogged()) co_return {};
    const auto asking = engine::WithToken(prompt(), life_.Token());
    user_ = co_await asking;
    if (!user_) co_return Error("Canceled");
    persistency_.WriteObject(*user_);
    co_return {};
}

void DummyProvider::Logout() {
    persistency_.Delete();
    user_.reset();
}

LoginProviders::Map LoginProviders::DefaultProviders() {
    Map providers;
    providers[ProviderType::Facebook] = std::make_unique<PhraseProvider>("facebook");
    providers[ProviderType::GooglePlay] = std::make_unique<PhraseProvider>("googleplay");
    providers[ProviderType::SignInWithApple] = std::make_unique<NotAvailableProvider>();
    providers[ProviderType::GameCenter] = std::make_unique<NotAvailableProvider>();
    providers[ProviderType::DeviceId] = std::make_unique<DeviceIdProvider>();
    return providers;
}

}  // namespace services
