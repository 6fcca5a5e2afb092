#pragma once

#include <memory>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

#include "battle/simulation/data/attack_types.h"
#include "battle/simulation/data/enemy_stats.h"
#include "battle/simulation/data/field_types.h"
#include "battle/simulation/data/team.h"

namespace battle {

struct EnemyData;

struct EnemyAbilityData {
    EnemyAbilityType Type = EnemyAbilityType::Shield;
    /// The number of a Shield, SpeedBoost, AutoHeal or PenetrationCut ability.
    int ValueInt = 0;
    /// One definition for each enemy that a DeathSpawn or IntervalSpawn ability brings.
    std::vector<const EnemyData*> ValueSpawn;
};

/// One kind of enemy, or the copy of it that a single enemy on the field has to itself. Texts, abilities and
/// resistances belong to the battle's SimulationData.
struct EnemyData {
    std::string_view Id;
    std::string_view AssetKey;
    std::string_view Name;
    /// The team whose barrier the enemy attacks.
    battle::Team Team = battle::Team::Home;
    int Level = 0;
    int Tier = 0;
    bool IsBoss = false;
    bool IsRanged = false;
    bool IsCollidable = false;
    std::string_view Faction;
    int FactionIndex = 0;
    Fix64 Radius;
    EnemyPathType PathType = EnemyPathType::Down;
    Fix64 Scale;
    std::shared_ptr<const std::vector<EnemyAbilityData>> Abilities;
    std::shared_ptr<const std::vector<std::pair<AttackEffectType, int>>> EffectResist;
    EnemyStats Stats;

    /// A copy with stats of its own, without modifiers.
    std::shared_ptr<EnemyData> Clone() const { return Clone(Team); }
    std::shared_ptr<EnemyData> Clone(battle::Team team) const { return Clone(team, Faction); }
    std::shared_ptr<EnemyData> Clone(battle::Team team, std::string_view faction) const;

    /// The first ability of a type, or nothing.
    const EnemyAbilityData* GetAbility(EnemyAbilityType type) const;
    /// The first resistance against an effect, or nothing.
    std::optional<int> GetEffectResist(AttackEffectType type) const;
};

}  // namespace battle
