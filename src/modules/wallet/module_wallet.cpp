/*
 * Passes questions about balances and spending on to the WalletModule, and prices conversions with
 * a CurrencyConverter built for each call from the conversions in its cache. GetConversionPairs
 * throws for a currency that can't be converted to, which ExistsConversionsTo tells beforehand.
 */
#include "modules/wallet/module_wallet.h"

#include <algorithm>

#include "modules/wallet/currency_converter.h"
#include "modules/wallet/wallet_module.h"

namespace modules::wallet {

namespace {

// Takes the tasks by value, so that they live in the coroutine until the last is done. A server's
// refusal is a value and is dropped here.
engine::Task<> WhenAllAreDone(std::vector<WalletModule::Outcome> conversions) {
    for (const WalletModule::Outcome& conversion : conversions) co_await conversion;
}

}  // namespace

bool ModuleWallet::HasEnoughCurrency(const std::vector<Currency>& price) const {
    return wallet_.HasEnoughCurrency(price);
}

bool ModuleWallet::Spend(const std::string& reason, const std::vector<Currency>& price) {
    return wallet_.SpendCurrencies(reason, price);
}

std::vector<Currency> ModuleWallet::MissingCurrencies(const std::vector<Currency>& price) const {
    return wallet_.MissingCurrencies(price);
}

bool ModuleWallet::ExistsConversionsTo(const std::vector<std::string>& types) const {
    const CurrencyConverter converter(wallet_.Cache().Conversions());
    return std::ranges::all_of(
        types, [&](const std::string& type) { return converter.CanConvertCurrency(conversionSource_, type); });
}

std::vector<ConversionPair> ModuleWallet::GetConversionPairs(const std::vector<Currency>& amounts) const {
    const CurrencyConverter converter(wallet_.Cache().Conversions());
    std::vector<ConversionPair> pairs;
    for (const Currency& wanted : amounts) {
        // Each amount is rounded up by itself: at a ratio of 10, 25 soft twice cost 3 + 3 hard,
        // not 5.
        const std::int64_t price = converter.GetPriceForAmount(conversionSource_, wanted.Type, wanted.Amount);
        pairs.push_back({{conversionSource_, price}, wanted});
    }
    return pairs;
}

engine::Task<> ModuleWallet::ConvertCurrencies(const std::string& reason, const std::vector<ConversionPair>& pairs) {
    std::vector<WalletModule::Outcome> conversions;
    for (const ConversionPair& pair : pairs) {
        // Only the target amount is passed on; the price is worked out again from the conversions
        // of this moment.
        conversions.push_back(wallet_.ConvertCurrency(pair.Source.Type, pair.Target.Type, pair.Target.Amount, reason));
    }
    return WhenAllAreDone(std::move(conversions));
}

}  // namespace modules::wallet
