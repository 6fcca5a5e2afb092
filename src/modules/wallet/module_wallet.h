#pragma once

#include <string>
#include <vector>

#include "modules/wallet/iwallet.h"

namespace modules::wallet {

class WalletModule;

// Lets the store take its prices from the wallet module. All conversions spend the one currency named here.
class ModuleWallet final : public IWallet {
public:
    ModuleWallet(WalletModule& wallet, std::string conversionSource)
        : wallet_(wallet), conversionSource_(std::move(conversionSource)) {}

    bool HasEnoughCurrency(const std::vector<Currency>& price) const override;
    bool Spend(const std::string& reason, const std::vector<Currency>& price) override;
    std::vector<Currency> MissingCurrencies(const std::vector<Currency>& price) const override;
    bool ExistsConversionsTo(const std::vector<std::string>& types) const override;
    std::vector<ConversionPair> GetConversionPairs(const std::vector<Currency>& amounts) const override;
    engine::Task<> ConvertCurrencies(const std::string& reason, const std::vector<ConversionPair>& pairs) override;

private:
    WalletModule& wallet_;
    std::string conversionSource_;
};

}  // namespace modules::wallet
