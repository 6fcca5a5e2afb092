/*
 * Names the gear slots and turns a name into its position among them.
 */
#pragma once

#include <array>
#include <cstddef>
#include <stdexcept>
#include <string>
#include <string_view>

namespace metagame::Gears {

// Where heroes wear gear.
inline constexpr std::array<std::string_view, 4> Slots = {"hand", "head", "body", "foot"};

// Names must match exactly: "body" gives 2, and an unknown or empty name throws.
inline std::size_t GetIndexForGearSlot(std::string_view slot) {
    for (std::size_t index = 0; index < Slots.size(); ++index) {
        if (Slots[index] == slot) return index;
    }
    throw std::out_of_range("There is no gear slot " + std::string(slot));
}

}  // namespace metagame::Gears
