#pragma once

#include <cstdint>

#include "metagame/heroes/resonation/metagame_resonation_config.h"

namespace ui {

// How many more slots a balance of the unlock currency pays for.
inline int CountAffordableSlots(const metagame::MetagameResonationConfig& config, int capacity, std::int64_t balance) {
    int slots = 0;
    while (capacity + slots < config.MaxCapacity && config.UnlockCost.GetCost(capacity, slots + 1).Amount() <= balance)
        ++slots;
    return slots;
}

}  // namespace ui
