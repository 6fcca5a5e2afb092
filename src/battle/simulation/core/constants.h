/*
 * Sets the timing, sizes and positions of the battle rules at compile time, so nothing here
 * changes during a battle. Durations are derived from TicksPerSec, and those needed as whole ticks
 * go through ToInt. The functions at the end place portals and heroes in a team's own coordinates,
 * which GetGlobalPosition turns into shared ones.
 */
#pragma once

#include <array>

#include "battle/simulation/data/team.h"
#include "battle/simulation/math/vec2.h"

/// The fixed numbers of the battle rules.
namespace battle::Constants {

// Seconds become ticks by this factor: 0.3 seconds are 10 * 3 / 10 = 3 ticks.
inline constexpr Fix64 TicksPerSec = 10;
inline constexpr Fix64 TicksPerMilSec = TicksPerSec / 1000;

// Starting from Fix64(1) keeps the division in fixed point; 75 / 100 alone would be 0 in integers.
inline constexpr Fix64 EnemyCollisionRadiusMult = Fix64(1) * 75 / 100;
inline constexpr Fix64 EnemyCollisionConvergence = Fix64(1) * 50 / 100;
inline constexpr Fix64 EnemyCollisionXMinThreshold = Fix64(1) / 100;

inline constexpr Vec2 FieldSize{5, 13};
inline constexpr Vec2 FieldHalfSize = FieldSize / 2;
inline constexpr int ShooterFarthestY = 24;

inline constexpr int MaxEnergy = 1000;
inline constexpr int InitialAutoAttackCooldownTick = TicksPerSec.ToInt();
inline constexpr Fix64 EnergyPerAutoAttack = 70;
inline constexpr Fix64 EnergyPerKill = 15;
inline constexpr Fix64 EnergyHpNormalizer = 50;

inline constexpr int MaxHeroesOnShooter = 89;

inline constexpr Fix64 ProjectileMulticastAngle = 6;
inline constexpr Fix64 ProjectileRecastDelay = TicksPerSec * 1 / 10;
inline constexpr Fix64 ProjectileNextTriggerDelay = TicksPerSec * 5 / 10;
inline constexpr Fix64 ProjectileDefaultSpeed = Fix64(1) * 955 / 100;
inline constexpr int ProjectileCycleCooldown = (TicksPerSec * 2 / 10).ToInt();
// In radians, about 0.785.
inline constexpr Fix64 ProjectileRandomDirectionAngle = Fix64::Deg2Rad * 45;
inline constexpr Vec2 ProjectileBorders{10, 16};
inline constexpr Fix64 ProjectileTargetFollowSearchRadius = 2;
inline constexpr Fix64 ProjectileParabolicMaxLength = 4;
inline constexpr int ProjectileTargetFollowDelay = (TicksPerSec * 10 / 10).ToInt();

inline constexpr Fix64 EnemyZigzagAngle = Fix64::Deg2Rad * 40;
inline constexpr Fix64 EnemyEffectDamageCooldown = TicksPerSec * 2 / 10;
inline constexpr int EnemySpeedBoostDuration = (TicksPerSec * 20 / 10).ToInt();
inline constexpr int EnemySpawnerDelay = TicksPerSec.ToInt();
inline constexpr Fix64 EnemySpawnAbilityDisplacement = Fix64::Half;
inline constexpr int EnemyInvincibleInterval = (TicksPerSec * 3 / 10).ToInt();
inline constexpr int EnemySpawnAbilityInterval = (TicksPerSec * 4).ToInt();
inline constexpr int EnemyAutoHealDurationTicks = (TicksPerSec * 5).ToInt();
inline constexpr int EnemyAutoHealCooldownTicks = TicksPerSec.ToInt();
// Comes to 0.5 * 10 / 50 = 0.1: one half, shared among the five cooldowns that fit into the
// duration.
inline constexpr Fix64 EnemyAutoHealTotalPercent =
    Fix64(1) * 50 / 100 * EnemyAutoHealCooldownTicks / EnemyAutoHealDurationTicks;
inline constexpr Fix64 EnemyForceDurationTick = TicksPerSec * 600 / 1000;
// The factor from one push to the next. EnemyForceToFirstTerm is written out for 0.45 and 6 ticks,
// about 0.5546, and must be worked out again when either changes, or the pushes no longer add up
// to 1.
inline constexpr Fix64 EnemyForceDeceleration = Fix64(1) * 45 / 100;
/// The first of EnemyForceDurationTick pushes that shrink by EnemyForceDeceleration and add up to 1:
/// (1 - d) / (1 - d^n).
inline constexpr Fix64 EnemyForceToFirstTerm = Fix64::FromRaw(2382011680);

inline constexpr int BarrierFixedHP = 500;
inline constexpr Vec2 BarrierPosition{0, Fix64::One + Fix64::Half};
// 0.25 per second, so 0.025 per tick.
inline constexpr Fix64 BarrierOverHealDecayFactor = Fix64(1) * 25 / 100 / TicksPerSec;
/// Above this share of the barrier's hit points no healing is offered as a buff.
inline constexpr Fix64 BuffBarrierHPThreshold = Fix64(1) * 80 / 100;

constexpr Fix64 GetFieldHeight(bool withVisitors = false) {
    return withVisitors ? 15 : 13;
}

/// Where the five portals stand.
constexpr std::array<Vec2, 5> GetEnemyPortals(bool withVisitors = false) {
    // With visitors this is 8.5, half of the 17 in GetGlobalPosition, so both teams' portals fall
    // on the same global line.
    const Fix64 y = Fix64(withVisitors ? 8 : 13) + Fix64::Half;
    return {{{-2, y}, {-1, y}, {0, y}, {1, y}, {2, y}}};
}

/// Where the five heroes of a team stand.
constexpr std::array<Vec2, 5> GetHeroSlots() {
    const Fix64 y = Fix64::Half;
    return {{{-2, y}, {-1, y}, {0, y}, {1, y}, {2, y}}};
}

/// Both teams count positions from their own barrier; on the screen the visitors' half is mirrored.
constexpr Vec2 GetGlobalPosition(Vec2 position, Team team) {
    // Only y is mirrored: a visitor's hero slot at 0.5 lands at 16.5. Applying it twice gives the
    // position back.
    return team == Team::Home ? position : position.WithY(Fix64(17) - position.y);
}

}  // namespace battle::Constants
