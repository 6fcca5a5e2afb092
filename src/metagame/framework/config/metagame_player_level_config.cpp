/*
 * Converts between club experience and level by walking two parallel tables.
 */
#include "metagame/framework/config/metagame_player_level_config.h"

#include <algorithm>

#include "metagame/framework/config/configuration.h"

namespace metagame {

std::int32_t MetagamePlayerLevelConfig::GetLevel(std::int64_t exp) const {
    if (Levels.empty()) return 0;
    for (std::size_t row = 1; row < std::min(UpgradeExps.size(), Levels.size()); ++row) {
        // With UpgradeExps 0, 100, 250, an exp of 99 gives Levels[1] and 100 gives Levels[2].
        if (exp < UpgradeExps[row]) return Levels[row];
    }
    return Levels.back();
}

std::int64_t MetagamePlayerLevelConfig::GetUpgradeExp(std::int32_t level) const {
    if (UpgradeExps.empty()) return 0;
    // The level itself serves as the row. Negatives become 0 before the cast, which would
    // otherwise make them huge and pick the last row.
    return UpgradeExps[std::clamp<std::size_t>(static_cast<std::size_t>(std::max(level, 0)), 0,
                                               UpgradeExps.size() - 1)];
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagamePlayerLevelConfig>;
