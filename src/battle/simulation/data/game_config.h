/*
 * Keeps one modifiable value for each GameConfig member in an array, with the member's number as
 * the index.
 */
#pragma once

#include <array>

#include "base/named_enum.h"
#include "battle/simulation/math/fix64_modifiable.h"

namespace battle {

NAMED_ENUM(GameConfig, int32_t, None, EnergyPerAutoAttack, EnergyPerKill, EnergyHpNormalizer)

/// The configuration values that skills can change in one battle.
class GameConfigCollection {
public:
    // Must match the number of GameConfig members, None included, since those run from 0 to 3.
    static constexpr int Count = 4;

    GameConfigCollection() = default;
    explicit GameConfigCollection(const std::array<Fix64, Count>& values) {
        for (int i = 0; i < Count; ++i) values_[i] = Fix64Modifiable(values[i]);
    }

    // A number outside the array makes at() throw std::out_of_range.
    Fix64Modifiable& GetModifiable(GameConfig config) { return values_.at(static_cast<std::size_t>(config)); }
    const Fix64Modifiable& GetModifiable(GameConfig config) const {
        return values_.at(static_cast<std::size_t>(config));
    }

private:
    std::array<Fix64Modifiable, Count> values_;
};

}  // namespace battle
