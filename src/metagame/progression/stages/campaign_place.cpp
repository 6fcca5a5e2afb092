/*
 * Looks up the campaign stage whose id the player cache holds and reduces it to the stage code and
 * chapter that analytics reports.
 */
#include "metagame/progression/stages/campaign_place.h"

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/stages/metagame_stages_config.h"

namespace metagame {

CampaignPlace GetCampaignPlace(const MetagameProvider& provider) {
    const auto* stage = provider.ConfigCache().StagesConfig().GetStageConfig(battle::MatchType::Campaign,
                                                                             provider.PlayerCache().CampaignStageId());
    // An id that no campaign stage has gives a null stage, which becomes an empty code with
    // chapter 0.
    return stage ? CampaignPlace{stage->StageCode(), stage->Chapter} : CampaignPlace{};
}

}  // namespace metagame
