#pragma once

#include <optional>
#include <vector>

#include "base/named_enum.h"
#include "battle/components/enemies/enemy_component.h"
#include "battle/components/field/barrier_component.h"
#include "battle/components/heroes/hero_component.h"
#include "battle/simulation/core/game_entity_pool.h"
#include "battle/simulation/data/tile_range.h"

namespace battle {

struct SkillTargetData;

NAMED_ENUM(SkillTargetTeamType, int32_t, None, Self, SelfHeroes, Heroes, AdjacentHeroes, Enemies, RangeEnemies, Barrier,
           All)

NAMED_ENUM(SkillTargetAttribType, uint64_t, None = 0, Closest = 1, First = 2, Random = 4, Last = 8, EnergyHighest = 32,
           EnergyLowest = 64, StatBaseDamageHighest = 1024, StatAttacksPerSecHighest = 2048, StatRangeHighest = 4096,
           StatCritChanceHighest = 8192, StatCritMultiplierHighest = 16384, StatMaxHPHighest = 1048576,
           StatDamageToBaseHighest = 2097152, StatSpeedHighest = 4194304, HitEnemy = 8388608, HighestHP = 16777216,
           LowestHP = 33554432, Ranged = 1073741824, ClosestRanged = 1073741825, FirstRanged = 1073741826,
           RandomRanged = 1073741828, LastRanged = 1073741832, HighestHPRanged = 1090519040)
ENUM_FLAGS(SkillTargetAttribType)

/// Where a skill looks for its targets.
struct SkillReach {
    const TileRange& Range;
    Vec2 Position;
    int16_t LastHitEntity = -1;
};

/// Whom a condition or an effect of a skill concerns: a kind of entity on the owner's side of the field and, if wanted,
/// only the best of them by some measure, or those around the best.
class SkillTarget {
public:
    /// Absent data selects nothing. Throws std::invalid_argument for names and numbers that don't exist.
    SkillTarget(const std::optional<SkillTargetData>& data, HeroComponent& owner, const GameEntityPool& pool);

    /// A skill that selects nothing works without targets.
    bool SelectsNothing() const {
        return teamType_ == SkillTargetTeamType::None && attribType_ == SkillTargetAttribType::None;
    }

    /// Calls `visit(component)` for every barrier, hero and enemy that is selected, in this order, until it returns
    /// false. Draws a random number whenever an enemy is within reach.
    template <class Visit>
    void ForEach(const SkillReach& reach, Rng& rng, Visit&& visit) {
        for (BarrierComponent* barrier : pool_.BarriersComponents()) {
            if (IsInTeam(*barrier) && !visit(*barrier)) return;
        }
        for (HeroComponent* hero : pool_.HeroesComponents()) {
            if (IsInTeam(*hero) && IsBestHero(*hero) && !visit(*hero)) return;
        }
        if (!FindEnemies(reach.Range)) return;
        const auto random = static_cast<std::size_t>(rng.GenInt());
        if (!SelectsEnemies()) return;
        const int16_t randomId = enemies_[random % enemies_.size()]->EntityId();
        const EnemyComponent* best = FindBestEnemy(reach, randomId);
        for (EnemyComponent* enemy : enemies_) {
            if (!IsInTeam(*enemy, reach.Position) || !IsChosenEnemy(*enemy, *best)) continue;
            if (!visit(*enemy)) return;
            // The visit may have changed what the enemies are compared by.
            if (ComparesStats()) best = FindBestEnemy(reach, randomId);
        }
    }

private:
    bool IsInTeam(const BarrierComponent& barrier) const;
    bool IsInTeam(const HeroComponent& hero) const;
    bool IsInTeam(const EnemyComponent& enemy, Vec2 castPosition) const;
    bool SelectsEnemies() const;
    bool ComparesStats() const;

    bool IsBestHero(const HeroComponent& hero) const;

    /// Lists the enemies within reach; false when there are none.
    bool FindEnemies(const TileRange& range);
    const EnemyComponent* FindBestEnemy(const SkillReach& reach, int16_t randomId) const;
    bool IsChosenEnemy(const EnemyComponent& enemy, const EnemyComponent& best) const;

    HeroComponent& owner_;
    const GameEntityPool& pool_;
    SkillTargetTeamType teamType_ = SkillTargetTeamType::None;
    SkillTargetAttribType attribType_ = SkillTargetAttribType::None;
    Fix64 range_;
    std::vector<EnemyComponent*> enemies_;
};

}  // namespace battle
