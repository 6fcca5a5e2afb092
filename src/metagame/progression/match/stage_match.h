#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "metagame/progression/match/metagame_match_builder.h"

namespace metagame {

class HeroEnricher;
class MetagameProvider;
struct MetagameGearConfig;

// Gives the heroes of a formation what they are worth together, and adds up their power.
MatchTeam MakeTeam(const HeroEnricher& enricher, HeroList heroes, Club club,
                   base::OrderedMap<std::string, std::int32_t> portraitStatMap = {});

// A battle of that team on a stage. The game begins battles with it, the server repeats them. `attempts`: battles lost
// there before.
std::shared_ptr<battle::Match> BuildStageMatch(const BattleConfigs& configs, const MetagameGearConfig& gears,
                                               battle::MatchType matchType, std::int32_t matchIndex,
                                               const MetagameStagesConfig::StageConfig& stage, const MatchTeam& home,
                                               const std::string& homePlayerId, std::int32_t attempts);

// A battle of the player's deck for that mode.
std::shared_ptr<battle::Match> BuildPlayerMatch(const MetagameProvider& provider, battle::MatchType matchType,
                                                std::int32_t matchIndex,
                                                const MetagameStagesConfig::StageConfig& stage);

}  // namespace metagame
