#pragma once

#include <cstdint>
#include <vector>

#include "metagame/progression/stages/metagame_stages_config.h"

namespace metagame {

// The enemies of a duel: both sides get the same, as strong as the heroes of this team at first and stronger with each
// wave, so that one side gives in before the time is up. `highestLevel` is the last that there is.
std::vector<WaveConfig> MakeDuelWaves(std::vector<WaveConfig> waves, const std::vector<SimpleHeroConfig>& team,
                                      std::int32_t highestLevel);

}  // namespace metagame
