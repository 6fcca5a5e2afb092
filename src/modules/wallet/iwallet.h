#pragma once

#include <string>
#include <vector>

#include "engine/core/task.h"
#include "modules/content/content.h"

namespace modules::wallet {

// So much of one currency for so much of another.
struct ConversionPair {
    Currency Source;
    Currency Target;
    bool operator==(const ConversionPair&) const = default;
    // Such as "30(hard) -> 1(soft)".
    std::string ToString() const {
        return std::to_string(Source.Amount) + "(" + Source.Type + ") -> " + std::to_string(Target.Amount) + "(" +
               Target.Type + ")";
    }
};

// Where the store takes the price of a product from. A price may name a currency more than once; what counts is the
// sum.
class IWallet {
public:
    virtual ~IWallet() = default;

    virtual bool HasEnoughCurrency(const std::vector<Currency>& price) const = 0;
    // Takes all of the price or, when the balances fall short, nothing. The reason is for the analytics.
    virtual bool Spend(const std::string& reason, const std::vector<Currency>& price) = 0;

    // What the balances lack to pay the price.
    virtual std::vector<Currency> MissingCurrencies(const std::vector<Currency>& price) const = 0;
    virtual bool ExistsConversionsTo(const std::vector<std::string>& types) const = 0;
    // What has to be given for each amount.
    virtual std::vector<ConversionPair> GetConversionPairs(const std::vector<Currency>& amounts) const = 0;
    // The balances have changed when this returns; the task ends when the server has answered.
    virtual engine::Task<> ConvertCurrencies(const std::string& reason, const std::vector<ConversionPair>& pairs) = 0;
};

}  // namespace modules::wallet
