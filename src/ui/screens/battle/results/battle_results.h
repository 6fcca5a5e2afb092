#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/ordered_map.h"
#include "battle/simulation/match/match.h"
#include "metagame/progression/quests/quest_tracker.h"
#include "ui/framework/factory/gameplay_setup.h"

namespace ui {

// What a results screen is made for.
struct BattleResults {
    using Damages = base::OrderedMap<std::string, std::int64_t>;  // by hero key
    using Stages = std::vector<metagame::MetagameStagesConfig::StageConfig>;

    // Takes the id and the clubs from the match, and the stage code from the first stage.
    static BattleResults Of(std::shared_ptr<const battle::Match> match, Stages stageConfigs,
                            metagame::MatchResult result, Damages stats);

    Stages StageConfigs;  // one for each battle of a row
    std::shared_ptr<const battle::Match> Match;
    std::string MatchId, StageCode;
    std::optional<battle::MatchClub> HomeClub, VisitorClub;
    metagame::MatchResult MatchResult;
    Damages Stats;
    ui::OnMatchEnded OnMatchEnded;
};

// A hero among the results.
struct ResultHero {
    std::string HeroKey, AssetKey, Faction;
    int Level = 0;
    std::int64_t Damage = 0;
};
using ResultTeam = std::vector<std::optional<ResultHero>>;

std::int64_t DamageOf(const BattleResults::Damages& stats, const std::string& heroKey);
ResultTeam GetHomeTeam(const BattleResults& results);
// The first of those who dealt the most; nothing for an empty team.
std::optional<std::size_t> FindMostDamaging(const ResultTeam& team);

// The missions that a battle has advanced, as they are listed: done ones first, then by progress; each name once.
using TrackedMissions = std::vector<metagame::QuestTracker::QuestTrackInfo>;
TrackedMissions ListMissions(TrackedMissions tracked);

// "1200 (+15)", the change in green or red.
std::string ToScoreLine(std::int64_t score, std::int64_t delta);
// The total's next value on its way to the target.
std::int64_t CountOn(std::int64_t shown, std::int64_t target);

}  // namespace ui
