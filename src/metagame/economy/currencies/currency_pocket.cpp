/*
 * Stores balances in a deque and finds them through an index of pointers into it, adding an empty
 * balance when an unknown type is asked for.
 */
#include "metagame/economy/currencies/currency_pocket.h"

#include <stdexcept>
#include <utility>

namespace metagame {

void CurrencyPocket::Setup(const std::vector<Currency>& currencies) {
    // The index goes first, because its keys view the type strings inside the entries.
    byType_.clear();
    currencies_.clear();
    for (const Currency& currency : currencies) {
        if (FindCurrency(currency.Type())) throw std::invalid_argument("Two balances of " + currency.Type());
        Add(currency);
    }
}

Currency& CurrencyPocket::GetCurrency(std::string_view type) {
    const auto held = byType_.find(type);
    return held != byType_.end() ? *held->second : Add(Currency(std::string(type), 0));
}

const Currency* CurrencyPocket::FindCurrency(std::string_view type) const {
    const auto held = byType_.find(type);
    return held == byType_.end() ? nullptr : held->second;
}

Currency& CurrencyPocket::Add(Currency currency) {
    Currency& added = currencies_.emplace_back(std::move(currency));
    // The key must view the stored entry's string: the parameter's own ends with this call.
    byType_.emplace(added.Type(), &added);
    return added;
}

}  // namespace metagame
