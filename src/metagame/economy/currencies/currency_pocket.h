#pragma once

#include <deque>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "metagame/economy/currencies/currency.h"

namespace metagame {

// What the player holds of each currency. Asking for one that was never held adds it with nothing in it. References to
// the currencies stay good until the next Setup().
class CurrencyPocket {
public:
    // Throws std::invalid_argument for a type that comes twice.
    void Setup(const std::vector<Currency>& currencies);

    Currency& GetCurrency(std::string_view type);
    // Null when the type was never held or asked for.
    const Currency* FindCurrency(std::string_view type) const;
    // In the order in which the types came.
    const std::deque<Currency>& GetCurrencies() const { return currencies_; }

private:
    Currency& Add(Currency currency);

    std::deque<Currency> currencies_;  // whose entries never move
    std::unordered_map<std::string_view, Currency*> byType_;
};

}  // namespace metagame
