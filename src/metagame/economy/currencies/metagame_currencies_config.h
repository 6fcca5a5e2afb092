#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/record.h"
#include "metagame/framework/config/indexed_list.h"

namespace metagame {

// The currencies of the game and how much of each a player may hold.
struct MetagameCurrenciesConfig {
    struct CurrencyConfig {
        std::string Type;
        std::string Group;
        std::int32_t UnlockStageId = 0;
        std::int32_t DisplayOrder = 0;
        std::int64_t Limit = 0;  // what is earned beyond it goes to the mailbox
        FIELDS(Type, Group, UnlockStageId, DisplayOrder, Limit)
    };

    // Null when there is none of that type.
    const CurrencyConfig* FindCurrencyConfig(std::string_view type) const { return Currencies.Find(type); }
    // Throws std::out_of_range instead.
    const CurrencyConfig& GetCurrencyConfig(std::string_view type) const;

    IndexedList<CurrencyConfig, &CurrencyConfig::Type> Currencies;  // all that can be earned, those of events too
    std::vector<CurrencyConfig> EventsCurrencies;                   // earned only while an event drops them
    FIELDS(Currencies, EventsCurrencies)
};

}  // namespace metagame
