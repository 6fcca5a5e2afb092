#pragma once

#include <cstdint>
#include <string_view>

#include "base/record.h"
#include "battle/simulation/data/attack_types.h"
#include "battle/simulation/data/team.h"
#include "battle/simulation/math/vec2.h"

namespace battle {

/// A hero or minion joined a shooter run. Published under the main hero's id.
struct OnHeroShooterSpawnedEvent {
    int16_t EntityId = -1;
    battle::Team Team = battle::Team::Home;
    std::string_view HeroKey;
    std::string_view AssetKey;
    Fix64 Radius;
    int64_t MaxHP = 0;
    Vec2 Position;
    Vec2 InitialPosition;
    /// False for a minion.
    bool IsNewHero = false;
    int HeroesCount = 0;
    int MaxHeroesCount = 0;

    FIELDS(EntityId, Team, HeroKey, AssetKey, Radius, MaxHP, Position, InitialPosition, IsNewHero, HeroesCount,
           MaxHeroesCount)
};

/// Published under the dead hero's id.
struct OnHeroDiedEvent {
    int16_t EntityId = -1;
    battle::Team Team = battle::Team::Home;

    FIELDS(EntityId, Team)
};

/// Published under the leaving hero's id.
struct OnHeroUnspawnEvent {
    int16_t EntityId = -1;
    battle::Team Team = battle::Team::Home;
    /// With the one that leaves.
    int HeroesCount = 0;
    int MaxHeroesCount = 0;

    FIELDS(EntityId, Team, HeroesCount, MaxHeroesCount)
};

/// Published under the main hero's id.
struct OnHeroUpgradeStatsEvent {
    int16_t EntityId = -1;

    FIELDS(EntityId)
};

/// An enemy touched a hero of a shooter run. Published under the hero's id, before it takes the damage.
struct OnHeroHitEvent {
    int16_t EntityId = -1;
    int16_t EnemyId = -1;
    /// The enemy's.
    battle::Team Team = battle::Team::Home;
    int Damage = 0;

    FIELDS(EntityId, EnemyId, Team, Damage)
};

/// A hero tries a step of its attack; it may still find no target. Published under its id.
struct OnPreAttackEvent {
    int16_t EntityID = -1;
    AttackType Type = AttackType::AutoAttack;
    bool IsFirstChainBlock = false;

    FIELDS(EntityID, Type, IsFirstChainBlock)
};

/// A step of an attack was fired. Published under the attacker's id.
struct OnAttackEvent {
    int16_t EntityID = -1;
    battle::Team Team = battle::Team::Home;
    std::string_view Faction;
    AttackType Type = AttackType::AutoAttack;
    bool IsFirstChainBlock = false;
    /// The middle of the fan.
    Vec2 ProjectileDir;
    std::string_view FeedbackKey;

    FIELDS(EntityID, Team, Faction, Type, IsFirstChainBlock, ProjectileDir, FeedbackKey)
};

}  // namespace battle
