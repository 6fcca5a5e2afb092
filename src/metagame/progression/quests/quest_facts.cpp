/*
 * Gathers what quests are judged by from the provider's config and player caches, its clock and
 * its faction tower cache.
 */
#include "metagame/progression/quests/quest_facts.h"

#include <algorithm>

#include "foundation/time/safe_clock.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/towers/metagame_faction_tower_cache.h"

namespace metagame {

QuestFacts QuestFacts::Of(const MetagameProvider& provider) {
    const MetagameConfigCache& configs = provider.ConfigCache();
    const MetagamePlayerCache& player = provider.PlayerCache();
    // The configs are held by reference, so the result must not outlive them; the time, stages and
    // experience are a snapshot that later changes don't reach. Latest keeps its default 0, as Now
    // is already the present.
    return {.Stages = configs.StagesConfig(),
            .FeatureFlags = configs.FeatureFlagConfig(),
            .VIP = configs.VIPConfig(),
            .PlayerLevels = configs.PlayerLevelConfig(),
            .Now = provider.SafeClock().Now(),
            .CampaignStageId = player.CampaignStageId(),
            .WorldTowerStageId = player.WorldTowerStageId(),
            .LowestFactionTowerFloor = provider.FactionTowerCache().LowestFloor(),
            .Exp = player.Exp(),
            .VIPExp = player.VIPExp()};
}

}  // namespace metagame
