#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "modules/wallet/wallet_cache.h"

namespace modules::wallet {

// Works out what a conversion gives and costs. Amounts are rounded up. Everything but CanConvertCurrency throws when
// there is no conversion in this direction.
//
// Prices come from the first entry that joins the two currencies, in whichever direction, so that a list may hold both.
class CurrencyConverter {
public:
    explicit CurrencyConverter(const std::vector<Conversion>& conversions) : conversions_(conversions) {}

    bool CanConvertCurrency(const std::string& from, const std::string& to) const;
    std::int64_t GetConversionResult(const std::string& from, const std::string& to, std::int64_t fromAmount) const;
    std::int64_t GetPriceForAmount(const std::string& from, const std::string& to, std::int64_t toAmount) const;

private:
    void RequireConversion(const std::string& from, const std::string& to) const;
    double GetRate(const std::string& from, const std::string& to) const;

    const std::vector<Conversion>& conversions_;
};

// Move money from one balance to another, or throw and change nothing. The balance that pays may fall below zero.
// Returns the price.
std::int64_t ConvertTo(WalletCache& cache, std::int64_t toAmount, const std::string& from, const std::string& to);
// Returns what was obtained.
std::int64_t ConvertFrom(WalletCache& cache, std::int64_t fromAmount, const std::string& from, const std::string& to);

}  // namespace modules::wallet
