/*
 * Takes the stage with the next id in the same mode and turns it down where the player's progress
 * keeps it shut.
 */
#include "ui/screens/battle/results/next_stage.h"

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/shooter/metagame_shooter_config.h"

namespace ui {

using battle::MatchType;

const metagame::MetagameStagesConfig::StageConfig* FindNextStage(
    const metagame::MetagameProvider& provider, MatchType matchType,
    const metagame::MetagameStagesConfig::StageConfig& won) {
    // Stages of a match type are looked up by id plus one: 12 leads to 13, and a missing 13 to
    // null.
    const auto* next = provider.ConfigCache().StagesConfig().GetStageConfig(matchType, won.Id + 1);
    const metagame::MetagamePlayerCache& player = provider.PlayerCache();
    if (!next) return nullptr;
    // The next chapter is entered on the map.
    if (matchType == MatchType::Campaign && player.PendingChapter()) return nullptr;
    // Campaign progress opens shooter stages, so a configured one may still be closed.
    if (matchType == MatchType::Shooter &&
        !provider.ConfigCache().ShooterConfig().IsStageAvailable(next->Stage, player.CampaignStageId()))
        return nullptr;
    return next;
}

}  // namespace ui
