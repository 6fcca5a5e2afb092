/*
 * Finds the next floor to win in a tower and the text for it, with 0 standing for a tower that is
 * done.
 */
#include "ui/screens/campaign/towers/tower_floor.h"

#include "foundation/localization/localization_extensions.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/stages/metagame_stages_config.h"

namespace ui {

int GetNextFloor(const metagame::MetagameProvider& provider, battle::MatchType tower) {
    const int floor = provider.PlayerCache().GetStageId(tower);
    // In a tower of 60 floors, stage 61 has no config and stage 60 may already be won; both give
    // 0.
    const bool isThere = provider.ConfigCache().StagesConfig().GetStageConfig(tower, floor);
    return isThere && !provider.PlayerCache().IsStageWon(tower, floor) ? floor : 0;
}

std::string GetFloorText(int nextFloor) {
    return nextFloor > 0 ? foundation::Localize("floor_n", nextFloor) : foundation::Localize("tower_floor_cleared");
}

}  // namespace ui
