#pragma once

#include <memory>
#include <span>
#include <string_view>

#include "battle/simulation/data/game_config.h"
#include "battle/simulation/data/hero_stats.h"
#include "battle/simulation/data/team.h"
#include "battle/simulation/data/tile_range.h"

namespace battle {

class AttackChain;
struct SkillData;

/// A hero as it enters the battle. Texts, skills and bonuses belong to the battle's SimulationData.
struct HeroData {
    std::string_view HeroKey;
    std::string_view AssetKey;
    int SlotIndex = 0;
    std::string_view Role;
    std::string_view Class;
    std::string_view Type;
    std::string_view Faction;
    int FactionIndex = 0;
    /// For each faction index the bonus fraction against that faction.
    std::span<const Fix64> FactionBonus;
    battle::Team Team = battle::Team::Home;
    std::span<const SkillData> HeroSkills;
    std::shared_ptr<HeroStats> Stats;
    GameConfigCollection Configs;
    /// Percent of a full energy bar.
    int InitialEnergy = 0;
    Vec2 InitialPosition;
    std::shared_ptr<const TileRange> Range;
    std::shared_ptr<const TileRange> HalfRange;
    std::shared_ptr<AttackChain> AutoAttackChain;
    std::shared_ptr<AttackChain> UltimateChain;

    /// The same hero at another place. It shares stats, ranges and chains with this one, so a change of a stat shows
    /// in both; its configuration values start at zero.
    std::shared_ptr<HeroData> Clone(Vec2 initialPosition) const;
};

}  // namespace battle
