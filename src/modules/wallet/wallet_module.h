#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "foundation/config/metagame_configuration_client.h"
#include "modules/content/content.h"
#include "modules/module_client.h"
#include "modules/wallet/wallet_cache.h"

namespace protos {
class WalletAuthenticateOrCreateHookResponse;
}

namespace modules::wallet {

// A wallet that the server keeps. Balances change at once, before the server is asked, and stay changed when it
// refuses: the next log-in brings what is true. Every change is reported with its kind, the reason for it.
class WalletModule final : public ModuleClient {
public:
    using Outcome = engine::Task<std::optional<session::MetagameError>>;

    // The types that the game knows before the server has told any.
    explicit WalletModule(session::IMetagameRequestHandler& queue, const std::vector<std::string>& currencyTypes = {});

    const WalletCache& Cache() const { return cache_; }
    WalletCache& Cache() { return cache_; }

    // The wallet's share of a log-in.
    void OnAuthenticateOrCreate(const protos::WalletAuthenticateOrCreateHookResponse& response);
    // Brings the conversions. To be added to the client that downloads configurations.
    foundation::ConfigInfo Configuration();

    // Ends with an error of conversions, such as one that doesn't exist, as a fault, and with the server's as a value.
    Outcome ConvertCurrency(std::string source, std::string destination, std::int64_t destinationAmount,
                            std::string kind);
    engine::Task<session::Answer<std::vector<std::string>>> RequestCurrencyTypes();
    // A cheat.
    Outcome EarnCurrency(std::string type, std::int64_t amount, std::string kind);

    void Give(const std::string& kind, const std::vector<Currency>& currencies);
    // All or nothing.
    bool SpendCurrencies(const std::string& kind, const std::vector<Currency>& currencies);
    bool HasEnoughCurrency(const std::vector<Currency>& price) const { return MissingCurrencies(price).empty(); }
    // By how much the balances fall short of the price, one entry for each currency.
    std::vector<Currency> MissingCurrencies(const std::vector<Currency>& price) const;

private:
    WalletCache cache_;
};

}  // namespace modules::wallet
