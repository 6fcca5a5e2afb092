#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "metagame/economy/store/product_metadata.h"

namespace ui {

// What the player has chosen in a deal: one of its prices, and an option for each slot of that.
struct DealSelection {
    static constexpr std::int32_t Open = -1;

    // Whatever offers a choice is still open.
    static DealSelection Default(const metagame::ContextualDealMetadata& deal, std::int32_t price = 0);
    // From "0;-1;2|1". What doesn't fit the deal as it is now gives way to the default.
    static DealSelection Parse(std::string_view text, const metagame::ContextualDealMetadata& deal);
    std::string ToText() const;

    // -1 when all are chosen.
    int FirstOpenSlot() const;
    bool IsComplete() const { return FirstOpenSlot() < 0; }
    bool operator==(const DealSelection&) const = default;

    std::vector<std::int32_t> Slots;
    std::int32_t Price = 0;
};

}  // namespace ui
