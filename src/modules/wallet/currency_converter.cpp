/*
 * Computes conversions in floating point from the configured ratios, then moves whole amounts
 * between two balances of the cache. ConvertTo starts from the amount wanted and ConvertFrom from
 * the amount given. Both work out the other side first, so that a missing conversion or an
 * overflow throws before a balance changes.
 */
#include "modules/wallet/currency_converter.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <stdexcept>

#include "engine/core/numbers.h"

namespace modules::wallet {

namespace {

bool Joins(const Conversion& conversion, const std::string& from, const std::string& to) {
    return conversion.From == from && conversion.To == to && conversion.Ratio != 0;
}

// The smallest std::int64_t is taken as the mark of an amount that doesn't fit, so it is never a
// result.
std::int64_t RoundUp(double amount) {
    const std::int64_t whole = engine::ToInt64(std::ceil(amount));
    if (whole == std::numeric_limits<std::int64_t>::min()) throw std::overflow_error("Too much currency to convert");
    return whole;
}

void Move(WalletCache& cache, const std::string& from, std::int64_t price, const std::string& to, std::int64_t result) {
    // Nothing is taken for what can't be given.
    cache.GetBalance(to);
    // Throws on a negative price before it changes anything, but doesn't compare the price with
    // the balance. Changed is raised twice for a conversion, once for each side.
    cache.SpendCurrency(from, price);
    cache.EarnCurrency(to, result);
}

}  // namespace

bool CurrencyConverter::CanConvertCurrency(const std::string& from, const std::string& to) const {
    return std::ranges::any_of(conversions_, [&](const Conversion& each) { return Joins(each, from, to); });
}

std::int64_t CurrencyConverter::GetConversionResult(const std::string& from, const std::string& to,
                                                    std::int64_t fromAmount) const {
    RequireConversion(from, to);
    return RoundUp(static_cast<double>(fromAmount) * GetRate(from, to));
}

std::int64_t CurrencyConverter::GetPriceForAmount(const std::string& from, const std::string& to,
                                                  std::int64_t toAmount) const {
    RequireConversion(from, to);
    // The rate is asked for the other way round: with a single entry from hard to soft of ratio
    // 10, 25 soft cost 25 * 1/10 = 2.5, rounded up to 3 hard.
    return RoundUp(static_cast<double>(toAmount) * GetRate(to, from));
}

void CurrencyConverter::RequireConversion(const std::string& from, const std::string& to) const {
    if (CanConvertCurrency(from, to)) return;
    throw std::invalid_argument("Cannot convert from currency '" + from + "' to currency '" + to + "'");
}

double CurrencyConverter::GetRate(const std::string& from, const std::string& to) const {
    for (const Conversion& conversion : conversions_) {
        if (Joins(conversion, from, to)) return conversion.Ratio;
        if (Joins(conversion, to, from)) return 1 / conversion.Ratio;
    }
    // Not reached after RequireConversion, which has found an entry that joins the two.
    return 0;
}

std::int64_t ConvertTo(WalletCache& cache, std::int64_t toAmount, const std::string& from, const std::string& to) {
    const std::int64_t price = CurrencyConverter(cache.Conversions()).GetPriceForAmount(from, to, toAmount);
    Move(cache, from, price, to, toAmount);
    return price;
}

std::int64_t ConvertFrom(WalletCache& cache, std::int64_t fromAmount, const std::string& from, const std::string& to) {
    const std::int64_t result = CurrencyConverter(cache.Conversions()).GetConversionResult(from, to, fromAmount);
    Move(cache, from, fromAmount, to, result);
    return result;
}

}  // namespace modules::wallet
