#pragma once

#include <cstdint>
#include <vector>

#include "metagame/progression/gauntlet/gauntlet.h"

namespace server {

class RouteContext;

// The stage that the player fights on next in their run through the gauntlet.
metagame::MetagameStagesConfig::StageConfig GetGauntletStage(RouteContext& context);
// They have won it: returns what the stage pays. What a whole phase pays is given at once.
std::vector<metagame::Reward> AdvanceGauntlet(RouteContext& context, const std::vector<metagame::BuffInfo>& buffs);
// They have lost it, after so many waves. What these pay is given at once.
void LoseGauntletStage(RouteContext& context, std::int32_t waveIndex);

}  // namespace server
