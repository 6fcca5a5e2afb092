#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <vector>

#include "base/ordered_map.h"
#include "base/record.h"
#include "engine/core/event.h"

namespace modules::wallet {

// How much of one currency there is for one unit of another. A ratio of 0 counts as no conversion.
struct Conversion {
    std::string From;
    std::string To;
    double Ratio = 0;
    FIELDS(From, To, Ratio)
};

// The configuration "wallet".
struct WalletConfig {
    std::vector<Conversion> Conversions;
    FIELDS(Conversions)
};

struct NonExistingCurrencyException : std::out_of_range {
    explicit NonExistingCurrencyException(const std::string& type)
        : std::out_of_range("Currency type " + type + " does not exist.") {}
};

// The player's balances. Only currencies that have one can be asked for, earned or spent. A balance may fall below
// zero: who must not let it asks CanSpendCurrency first.
class WalletCache {
public:
    using Balances = base::OrderedMap<std::string, std::int64_t>;

    const Balances& Currencies() const { return balances_; }
    // Currency types that are known already have a balance of 0 unless there is another.
    void SetCurrencies(Balances balances);
    const std::vector<Conversion>& Conversions() const { return conversions_; }
    void SetConversions(std::vector<Conversion> conversions);

    const std::vector<std::string>& GetCurrencyTypes() const { return types_; }
    // Gives new ones a balance of 0, without a word to the observers.
    void AddCurrencyTypes(const std::vector<std::string>& types);

    std::int64_t GetBalance(const std::string& type) const;
    bool CanSpendCurrency(const std::string& type, std::int64_t amount) const;
    bool IsInDebt(const std::string& type) const { return GetBalance(type) < 0; }
    void SpendCurrency(const std::string& type, std::int64_t amount);
    void EarnCurrency(const std::string& type, std::int64_t amount);

    // Balances or conversions have changed.
    engine::Event<> Changed;

private:
    Balances balances_;
    std::vector<std::string> types_;
    std::vector<Conversion> conversions_;
};

}  // namespace modules::wallet
