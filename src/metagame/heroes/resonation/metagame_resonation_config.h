#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/record.h"
#include "metagame/heroes/hero/hero.h"

namespace metagame {

// The crystal that lets heroes share one level: that of the last of the player's best heroes.
struct MetagameResonationConfig {
    struct UnlockCostConfig {
        // For some slots beyond a capacity; further slots go on with the last price.
        metagame::Currency GetCost(std::int32_t currentCapacity, std::int32_t numberOfSlots) const;

        std::vector<std::int64_t> AmountByLevel;  // of the second slot, the third, …
        std::string Currency;
        FIELDS(AmountByLevel, Currency)
    };
    // What a change among the player's heroes does.
    struct Change {
        std::int32_t Level = 0;
        HeroList Released;  // lead now, so they don't resonate any more
    };

    // Of the next slot.
    Currency GetUnlockSlotCost(std::int32_t capacity) const { return UnlockCost.GetCost(capacity, 1); }
    Currency GetUnlockSlotFallbackCost(std::int32_t capacity) const { return UnlockFallbackCost.GetCost(capacity, 1); }

    // How far any hero may be levelled up while the shared level is this.
    static std::int32_t GetLevelCap(std::int32_t level) { return std::max(80, level / 20 * 20 + 40); }
    // The best five give the level, and don't take it. Heroes on trial don't count.
    static HeroList GetLeaders(const HeroList& heroes);
    // Nothing when the level stays and nobody is released. With nobody but leaders the level never rises, but falls with
    // them: whoever comes next doesn't take that of heroes who have left.
    std::optional<Change> GetChange(const HeroList& heroes, std::int32_t currentLevel) const;

    std::int32_t InitialCapacity = 0;
    std::int32_t MaxCapacity = 0;
    std::int32_t ResonatingNumberOfHeroes = 0;  // how many lead
    UnlockCostConfig UnlockCost;
    UnlockCostConfig UnlockFallbackCost;  // for one slot, when the player lacks the other currency
    FIELDS(InitialCapacity, MaxCapacity, ResonatingNumberOfHeroes, UnlockCost, UnlockFallbackCost)
};

}  // namespace metagame
