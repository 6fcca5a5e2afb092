#pragma once

#include <cstdint>
#include <string_view>

#include "base/record.h"
#include "battle/simulation/data/attack_types.h"
#include "battle/simulation/data/team.h"
#include "battle/simulation/math/vec2.h"

namespace battle {

/// Published under the casting hero's id.
struct OnProjectileSpawnedEvent {
    int16_t EntityId = -1;
    battle::Team Team = battle::Team::Home;
    int16_t OwnerId = -1;
    Vec2 InitialPosition;
    Vec2 InitialDirection;
    Vec2 TargetPosition;
    Fix64 Duration;
    Fix64 Delay;
    Fix64 ShapeValue;
    std::string_view FeedbackKey;
    AttackMovementType MovementType = AttackMovementType::None;
    AttackOriginType OriginType = AttackOriginType::None;
    bool IsAlive = false;

    FIELDS(EntityId, Team, OwnerId, InitialPosition, InitialDirection, TargetPosition, Duration, Delay, ShapeValue,
           FeedbackKey, MovementType, OriginType, IsAlive)
};

/// Published under the projectile's id.
struct OnProjectileUnspawnedEvent {
    int16_t EntityId = -1;
    battle::Team Team = battle::Team::Home;
    int16_t OwnerId = -1;
    std::string_view FeedbackKey;

    FIELDS(EntityId, Team, OwnerId, FeedbackKey)
};

/// A hit got through an enemy's shield. Published under the enemy's id.
struct OnProjectileHitEnemyEvent {
    /// The projectile.
    int16_t EntityId = -1;
    int16_t HeroId = -1;
    int16_t TargetId = -1;
    Vec2 HitPosition;
    /// Before the enemy's own factor for damage taken.
    int Damage = 0;
    Fix64 FactionBonus;
    /// 1 for an ordinary hit.
    Fix64 Critical;
    std::string_view FeedbackKey;

    FIELDS(EntityId, HeroId, TargetId, HitPosition, Damage, FactionBonus, Critical, FeedbackKey)
};

/// A shield took the hit. Published under the enemy's id.
struct OnProjectileHitShieldEnemyEvent {
    /// The enemy, as TargetId.
    int16_t EntityId = -1;
    int16_t HeroId = -1;
    int16_t TargetId = -1;
    Vec2 HitPosition;
    std::string_view FeedbackKey;

    FIELDS(EntityId, HeroId, TargetId, HitPosition, FeedbackKey)
};

/// Published under the casting hero's id.
struct OnProjectileHeroShootEvent {
    Vec2 ProjectileDir;
    std::string_view FeedbackKey;

    FIELDS(ProjectileDir, FeedbackKey)
};

NAMED_ENUM(ProjectileLifecycleType, int32_t, Start, Hit, HitWall, End, Kill)

/// Published under the projectile's id; the attack that cast it goes on to its next step on some of these.
struct OnProjectileLifecycleEvent {
    int16_t EntityId = -1;
    ProjectileLifecycleType Type = ProjectileLifecycleType::Start;
    /// The target's for Hit and Kill, otherwise the projectile's.
    Vec2 Position;

    FIELDS(EntityId, Type, Position)
};

/// Published under the prop's id.
struct OnProjectileHitPropEvent {
    int16_t EntityId = -1;
    int16_t HeroId = -1;
    int16_t TargetId = -1;
    Vec2 HitPosition;
    std::string_view FeedbackKey;

    FIELDS(EntityId, HeroId, TargetId, HitPosition, FeedbackKey)
};

}  // namespace battle
