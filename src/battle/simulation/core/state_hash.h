#pragma once

#include <concepts>
#include <cstdint>
#include <string_view>
#include <type_traits>

#include "battle/simulation/math/fix64_modifiable.h"
#include "battle/simulation/math/hit_points.h"
#include "battle/simulation/math/vec2.h"

namespace battle {

/// Condenses the state of a battle, or of one entity, into a number. Two runs that differ show it at the first tick.
class StateHash {
public:
    uint64_t Value() const { return value_; }

    template <class... Values>
    void Add(const Values&... values) {
        (AddOne(values), ...);
    }

private:
    template <class T>
    requires std::integral<T> || std::is_enum_v<T>
    void AddOne(T value) {
        value_ = (value_ ^ static_cast<uint64_t>(value)) * 0x9E3779B97F4A7C15u;
        value_ ^= value_ >> 32;
    }
    void AddOne(Fix64 value) { AddOne(value.Raw()); }
    void AddOne(Vec2 value) { Add(value.x, value.y); }
    void AddOne(const Fix64Modifiable& value) { Add(value.BaseValue(), value.Factor(), value.Extra()); }
    void AddOne(const HitPoints& value) { Add(value.Hp, value.MaxHp); }
    void AddOne(std::string_view text) {
        for (const char letter : text) AddOne(letter);
        AddOne(text.size());
    }

    uint64_t value_ = 0xCBF29CE484222325u;
};

}  // namespace battle
