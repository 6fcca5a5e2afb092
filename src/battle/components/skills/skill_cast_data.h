#pragma once

#include <cstdint>
#include <optional>
#include <span>

#include "battle/simulation/math/vec2.h"

namespace battle {

class TileRange;

enum class CasterType { Hero, Enemy, Projectile };

/// The caster's attack figures.
struct CasterStats {
    Fix64 Damage;
    Fix64 AttacksSpeed;
    Fix64 CritChance;
    Fix64 CritMultiplier;
    int Penetration = 1;
    Fix64 PenetrationDecay;
    int MultiCast = 1;
    int ReCast = 1;
};

/// The caster at the moment of one cast. Every effect works on a copy of its own.
struct SkillCastData {
    int Tick = 0;
    int16_t EntityId = -1;
    CasterType EntityType = CasterType::Hero;
    Vec2 Position;
    std::span<const Fix64> FactionBonus;
    /// The tiles that the cast reaches; belongs to the hero's data.
    const TileRange* Range = nullptr;
    /// The entity that the caster last hit, or -1.
    int16_t LastHitEntity = -1;
    Vec2 LastDirection = Vec2::Up;
    CasterStats Stats;
    Fix64 CastDelay{};

    /// Raises the damage by a fraction and replaces the counts that are given.
    void ApplyStatsModifier(Fix64 damageMulti, std::optional<int> penetration, std::optional<int> multiCast,
                            std::optional<int> reCast) {
        if (damageMulti != Fix64::Zero) Stats.Damage *= 1 + damageMulti;
        Stats.Penetration = penetration.value_or(Stats.Penetration);
        Stats.MultiCast = multiCast.value_or(Stats.MultiCast);
        Stats.ReCast = reCast.value_or(Stats.ReCast);
    }
};

}  // namespace battle
