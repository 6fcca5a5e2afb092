#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/ordered_map.h"
#include "battle/simulation/data/match_type.h"
#include "metagame/progression/match/match_result.h"
#include "metagame/progression/stages/metagame_stages_config.h"

namespace battle {
struct Match;
}
namespace protos {
class ReportMatchArgs;
}

namespace server {

class RouteContext;

// What the player's collected portraits add to their teams.
base::OrderedMap<std::string, std::int32_t> GetPortraitStats(RouteContext& context);

// To be called when a battle begins: heroes and gear on trial whose time ends during it still fight to its end.
void KeepTeam(RouteContext& context, battle::MatchType matchType, std::int32_t matchIndex);

// The battle as the player's own state makes it: their deck on that stage.
std::shared_ptr<battle::Match> BuildMatch(RouteContext& context, battle::MatchType matchType, std::int32_t matchIndex,
                                          const metagame::MetagameStagesConfig::StageConfig& stage);

struct PlayedMatch {
    metagame::MatchResult::MatchScore Score;
    std::vector<metagame::BuffInfo> Buffs;  // chosen in the battle
};

// Plays a reported battle again, with the server's heroes and stage and the player's inputs. Refuses inputs that no
// player can give.
PlayedMatch Replay(battle::Match match, const protos::ReportMatchArgs& report);

}  // namespace server
