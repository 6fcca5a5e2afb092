#pragma once

#include <cstdint>
#include <string>

#include "battle/simulation/data/record.h"
#include "modules/inventory/item.h"

namespace modules::inventory {

// An item of which the player holds an amount instead of separate pieces.
class CountableItem : public Item {
public:
    std::int64_t Amount = 1;
    BATTLE_FIELDS(Amount)

    friend bool operator==(const CountableItem& a, const CountableItem& b) {
        return static_cast<const Item&>(a) == static_cast<const Item&>(b) && a.Amount == b.Amount;
    }
};

}  // namespace modules::inventory
