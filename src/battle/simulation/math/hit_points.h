#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

namespace battle {

struct HitPoints {
    int64_t Hp = 0;
    int64_t MaxHp = 0;

    constexpr HitPoints() = default;
    explicit constexpr HitPoints(int64_t hp) : Hp(hp), MaxHp(hp) {}
    constexpr HitPoints(int64_t hp, int64_t maxHp) : Hp(hp), MaxHp(maxHp) {}

    constexpr bool IsAlive() const { return Hp > 0; }
    /// Whole percents, 0 to 100 as long as the hit points stay within the maximum.
    constexpr int64_t HpPercent() const { return MaxHp == 0 ? 0 : Hp * 100 / MaxHp; }
    /// Returns the hit points actually taken, which can be fewer than asked for.
    constexpr int64_t TakeDamage(int64_t damage) {
        const int64_t taken = std::min(Hp, damage);
        Hp -= taken;
        return taken;
    }
    /// Returns the hit points actually given back.
    constexpr int64_t Heal(int64_t amount) {
        const int64_t healed = std::min(MaxHp - Hp, amount);
        Hp += healed;
        return healed;
    }
};

}  // namespace battle
