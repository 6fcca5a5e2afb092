#pragma once

#include <string>

#include "metagame/progression/stages/metagame_stages_config.h"
#include "metagame/social/leaderboard/leaderboard.h"

namespace ui {

// A player's score as the ranking counts it: a stage, a floor, plain digits; on the ladders of PvP, the teams' power.
std::string GetScoreText(std::string_view leaderboardKey, const metagame::LeaderboardPlayer& player,
                         const metagame::MetagameStagesConfig& stages);

// "Stage 3-7" with all but its last word small and faint.
std::string StressLastWord(std::string_view text);

}  // namespace ui
