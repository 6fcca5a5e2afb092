/*
 * Finds a currency's configuration for callers that can't go on without one.
 */
#include "metagame/economy/currencies/metagame_currencies_config.h"

#include <stdexcept>

#include "metagame/framework/config/configuration.h"

namespace metagame {

const MetagameCurrenciesConfig::CurrencyConfig& MetagameCurrenciesConfig::GetCurrencyConfig(
    std::string_view type) const {
    // Searches Currencies alone, so a type listed only in EventsCurrencies throws as well.
    if (const CurrencyConfig* config = FindCurrencyConfig(type)) return *config;
    throw std::out_of_range("There is no currency config with type '" + std::string(type) + "'");
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameCurrenciesConfig>;
