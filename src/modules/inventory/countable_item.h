/*
 * Adds an amount to an inventory item, and includes it in comparison, hash and text.
 */
#pragma once

#include <cstdint>
#include <string>

#include "base/record.h"
#include "modules/inventory/item.h"

namespace modules::inventory {

// An item of which the player holds an amount instead of separate pieces.
class CountableItem : public Item {
public:
    std::int64_t Amount = 1;
    FIELDS(Amount)

    friend bool operator==(const CountableItem& a, const CountableItem& b) {
        // The casts select the comparison of Item; without them this operator would call itself
        // without end.
        return static_cast<const Item&>(a) == static_cast<const Item&>(b) && a.Amount == b.Amount;
    }
    // Covers the amount as equality does.
    std::size_t GetHashCode() const { return Item::GetHashCode() ^ std::hash<std::int64_t>()(Amount); }
    std::string ToString() const {
        return "CountableItem: {Id: " + Id() + ", ItemInfoId:" + ItemInfoId() +
               ", IsNew:" + (IsNew() ? "True" : "False") + ", Amount:" + std::to_string(Amount) + "}";
    }
};

}  // namespace modules::inventory
