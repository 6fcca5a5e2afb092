#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/ordered_map.h"
#include "battle/simulation/match/match_builder.h"
#include "metagame/heroes/hero/hero.h"
#include "metagame/progression/stages/enemy.h"
#include "metagame/progression/stages/metagame_stages_config.h"

namespace metagame {

class MetagameConfigCache;
struct AttackChainConfig;
struct AttackPatternConfig;
struct GameplayBuffsConfig;
struct GameplayConfig;
struct SkillConfig;

// The configurations that decide how battles go.
struct BattleConfigs {
    static BattleConfigs Of(const MetagameConfigCache& configs);

    const GameplayConfig& Gameplay;
    const GameplayBuffsConfig& Buffs;
    const MetagameHeroConfig& Heroes;
    const SkillConfig& Skills;
    const AttackPatternConfig& AttackPatterns;
    const AttackChainConfig& AttackChains;
};

// Who fights on one side. Empty places are null.
struct MatchTeam {
    HeroList Heroes;
    metagame::Club Club;
    std::int32_t Power = 0;
    base::OrderedMap<std::string, std::int32_t> PortraitStatMap;
};

// Puts a battle together from what the player has and what the stage brings:
//     const auto match = MetagameMatchBuilder(configs).FromMetagame(…).WithVisitorHeroes(…).Build();
class MetagameMatchBuilder final : public battle::MatchBuilder {
public:
    using StageConfig = MetagameStagesConfig::StageConfig;

    explicit MetagameMatchBuilder(const BattleConfigs& configs);
    explicit MetagameMatchBuilder(const MetagameConfigCache& configs)
        : MetagameMatchBuilder(BattleConfigs::Of(configs)) {}

    // Names the rules that this game plays by, and its version.
    static const std::string& Hash();
    // Whether a battle with that hash was played by the rules of this program.
    static bool IsSameEngine(std::string_view hash);
    // Whether a battle on the stage may begin with that seed.
    static bool IsPossibleSeed(battle::MatchType matchType, const StageConfig& stage, std::uint64_t seed);

    // The first stages go the same way every time.
    MetagameMatchBuilder& FromMetagame(battle::MatchType matchType, std::int32_t matchIndex, const StageConfig& stage,
                                       const std::vector<Enemy>& enemies, const std::vector<PropConfig>& props,
                                       const MatchTeam& home, std::string homePlayerId);
    MetagameMatchBuilder& WithStageConfig(const StageConfig& stage, battle::MatchType matchType,
                                          const std::vector<Enemy>& enemies, const std::vector<PropConfig>& props);
    MetagameMatchBuilder& WithHomeHeroes(const HeroList& heroes, const Club& club, std::int32_t power);
    // Makes it a battle of two teams.
    MetagameMatchBuilder& WithVisitorHeroes(const HeroList& heroes, const Club& club, std::int32_t power);
    MetagameMatchBuilder& WithDynamicHeroes(const HeroList& heroes);
    MetagameMatchBuilder& WithTitle(std::string title);
    MetagameMatchBuilder& WithHomePortraitProgressionStatMap(const base::OrderedMap<std::string, std::int32_t>& stats);
    MetagameMatchBuilder& WithVisitorPortraitProgressionStatMap(
        const base::OrderedMap<std::string, std::int32_t>& stats);

private:
    battle::MatchDeck ToMatchHeroes(const HeroList& heroes) const;
    battle::MatchHero ToMatchHero(const Hero& hero) const;
    battle::MatchEnemy ToMatchEnemy(const Enemy& enemy) const;
    std::vector<battle::SkillData> GetSkills(const Hero& hero) const;

    BattleConfigs configs_;
};

}  // namespace metagame
