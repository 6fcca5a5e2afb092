/*
 * Turns a stretch of a season's premium rewards into items to show. The two narrower functions
 * merely choose the range and leave the work to GetPremiumItems, which asks for the items to be
 * combined.
 */
#include "metagame/economy/seasons/season_items.h"

#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/economy/seasons/player_season.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"

namespace metagame {

ListedItems GetPremiumItems(MetagameProvider& provider, const PlayerSeason& season, std::int64_t start,
                            std::int64_t end) {
    return RewardEnricher(provider).ToItems(season.GetPremiumRewards(start, end), {.Combine = true});
}

ListedItems GetAllPremiumItems(MetagameProvider& provider, const PlayerSeason& season) {
    return GetPremiumItems(provider, season, 0, season.Config.RewardsAmount);
}

ListedItems GetUnlockPremiumItems(MetagameProvider& provider, const PlayerSeason& season) {
    // The end is exclusive, hence the + 1: reached step 2 gives steps 0 to 2, and -1 gives an
    // empty range.
    return GetPremiumItems(provider, season, 0, season.ReachedIndex(provider.PlayerCache().VipLevel()) + 1);
}

}  // namespace metagame
