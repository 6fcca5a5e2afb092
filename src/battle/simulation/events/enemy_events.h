#pragma once

#include <cstdint>
#include <string_view>

#include "base/record.h"
#include "battle/simulation/data/attack_types.h"
#include "battle/simulation/data/field_types.h"
#include "battle/simulation/data/team.h"
#include "battle/simulation/math/vec2.h"

/// Published under the enemy's id unless it is said otherwise.
namespace battle {

/// Published under the spawner's id.
struct OnEnemySpawnedEvent {
    int16_t EntityId = -1;
    battle::Team Team = battle::Team::Home;
    std::string_view EnemyKey;
    std::string_view AssetKey;
    std::string_view Faction;
    bool IsBoss = false;
    int Level = 0;
    int Tier = 0;
    Vec2 InitialPosition;
    Fix64 Scale;

    FIELDS(EntityId, Team, EnemyKey, AssetKey, Faction, IsBoss, Level, Tier, InitialPosition, Scale)
};

/// An enemy came from another one's ability. Published under that one's id.
struct OnEnemyDynamicSpawnedEvent {
    int16_t EntityId = -1;
    battle::Team Team = battle::Team::Home;
    std::string_view EnemyKey;
    std::string_view AssetKey;
    std::string_view Faction;
    bool IsBoss = false;
    int Level = 0;
    int Tier = 0;
    Vec2 InitialPosition;
    Fix64 Scale;

    FIELDS(EntityId, Team, EnemyKey, AssetKey, Faction, IsBoss, Level, Tier, InitialPosition, Scale)
};

/// A dead enemy leaves. Its spawner hears it and takes it off the field.
struct OnEnemyUnspawnEvent {
    int16_t EntityId = -1;
    battle::Team Team = battle::Team::Home;

    FIELDS(EntityId, Team)
};

/// Published under the spawner's id, with the tick of the enemy's spawn.
struct OnEnemyRemovedEvent {
    int16_t EntityId = -1;

    FIELDS(EntityId)
};

struct OnEnemyDiedEvent {
    int16_t EntityId = -1;
    /// Whose kill it is.
    int16_t HeroId = -1;
    int HeroSlotId = 0;
    std::string_view HeroFaction;
    Fix64 EnemyBaseHP;

    FIELDS(EntityId, HeroId, HeroSlotId, HeroFaction, EnemyBaseHP)
};

/// The first record of every hit, shielded or not.
struct OnEnemyReceiveHitEvent {
    int16_t EntityId = -1;
    int16_t HeroId = -1;
    int16_t ProjectileId = -1;
    Fix64 AtkCooldown;

    FIELDS(EntityId, HeroId, ProjectileId, AtkCooldown)
};

/// Hit points were lost.
struct OnEnemyReceiveDamageEvent {
    int16_t EntityId = -1;
    int16_t HeroId = -1;
    /// What is left.
    int64_t HP = 0;
    int Damage = 0;
    Fix64 FactionBonus;
    Fix64 Critical;
    bool IsBoss = false;
    bool IsStatusEffect = false;

    FIELDS(EntityId, HeroId, HP, Damage, FactionBonus, Critical, IsBoss, IsStatusEffect)
};

struct OnEnemyPrepAttackEvent {
    int16_t EntityId = -1;
    battle::Team Team = battle::Team::Home;
    Fix64 Range;
    Fix64 AtkCooldown;
    bool IsRanged = false;
    bool IsBoss = false;
    std::string_view AssetKey;
    Vec2 TargetPos;

    FIELDS(EntityId, Team, Range, AtkCooldown, IsRanged, IsBoss, AssetKey, TargetPos)
};

/// The damage of an attack falls due; the target named by TargetId takes it.
struct OnEnemyAttackEvent {
    int16_t EntityId = -1;
    int16_t TargetId = -1;
    battle::Team Team = battle::Team::Home;
    Fix64 AtkCooldown;
    int DamageToBase = 0;

    FIELDS(EntityId, TargetId, Team, AtkCooldown, DamageToBase)
};

/// An enemy of a shooter run touched a hero, which takes the damage.
struct OnEnemyAttackHeroEvent {
    int16_t EntityId = -1;
    int16_t HeroId = -1;
    battle::Team Team = battle::Team::Home;
    int Damage = 0;

    FIELDS(EntityId, HeroId, Team, Damage)
};

struct OnEnemyReachTargetPositionEvent {
    int16_t EntityId = -1;

    FIELDS(EntityId)
};

struct OnEnemyAbilityStartEvent {
    int16_t EntityId = -1;
    EnemyAbilityType AbilityType = EnemyAbilityType::Shield;
    Fix64 Scale;

    FIELDS(EntityId, AbilityType, Scale)
};

struct OnEnemyAbilityStopEvent {
    int16_t EntityId = -1;
    EnemyAbilityType AbilityType = EnemyAbilityType::Shield;

    FIELDS(EntityId, AbilityType)
};

struct OnEnemyEffectStartEvent {
    int16_t EntityId = -1;
    AttackEffectType EffectType = AttackEffectType::None;
    Fix64 Scale;

    FIELDS(EntityId, EffectType, Scale)
};

struct OnEnemyEffectStopEvent {
    int16_t EntityId = -1;
    AttackEffectType EffectType = AttackEffectType::None;

    FIELDS(EntityId, EffectType)
};

/// A portal has sent out all enemies of its wave. Published under the portal's id.
struct OnEnemyPortalFinishWaveEvent {
    int16_t EntityId = -1;

    FIELDS(EntityId)
};

/// Published under the barrier's id, before its hit points drop.
struct OnBarrierHitEvent {
    int16_t EntityId = -1;
    int16_t EnemyId = -1;
    /// The attacker's.
    battle::Team Team = battle::Team::Home;
    int Damage = 0;
    /// A shield took the hit.
    bool HasShield = false;

    FIELDS(EntityId, EnemyId, Team, Damage, HasShield)
};

}  // namespace battle
