/*
 * Carries out the player's actions on portraits: marking a hero or story as seen and collecting
 * progression prizes. Each action first asks the cache whether there is anything to do and, if
 * not, reports success at once without a request. Otherwise it changes the local caches, records
 * analytics and then sends the matching request, so the screens can react before the server
 * answers. Where an action can bring rewards, those worked out by the cache go along to Collect.
 */
#include "metagame/heroes/portrait/metagame_portrait_client.h"

#include <utility>

#include "analytics/catalogue/analytics_wrapper.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "protocol/base.pb.h"
#include "protocol/portrait_collect_progression.pb.h"
#include "protocol/portrait_seen.pb.h"
#include "protocol/portrait_story_seen.pb.h"
#include "protocol/reward.pb.h"
#include "protocol/routes/portrait.h"

namespace metagame {

using analytics::AnalyticsWrapper;

void MetagamePortraitClient::MarkHeroSeen(const Hero& hero, SuccessCallback success, FailureCallback failure) {
    // Has to be asked before OptMarkHeroSeen, which sets the very flag that is tested.
    if (Provider().PortraitCache().HasSeenHero(hero.HeroKey())) {
        if (success) success();
        return;
    }
    Provider().HeroCache().MarkAsSeen(hero);
    Provider().PortraitCache().OptMarkHeroSeen(hero.HeroKey());
    AnalyticsWrapper::PortraitHeroSeen(hero.HeroKey());
    protos::PortraitSeenArgs args;
    args.set_iteminfoid(hero.HeroKey());
    Request<routes::MarkPortraitSeen>(args, std::move(success), std::move(failure));
}

RewardsOutput MetagamePortraitClient::MarkStorySeen(const std::string& heroKey, SuccessCallback success,
                                                    FailureCallback failure) {
    // Also true for an owned hero that has no story, so nothing is sent for it.
    if (Provider().PortraitCache().HasSeenStory(heroKey)) {
        if (success) success();
        return {};
    }
    const std::vector<Reward> rewards = Provider().PortraitCache().OptMarkStorySeen(heroKey);
    AnalyticsWrapper::CollectStorySeenReward(heroKey);
    protos::PortraitStorySeenArgs args;
    args.set_iteminfoid(heroKey);
    // Goes out even when `rewards` is empty, as for heroes that aren't rare, because the server
    // still has to learn that the story was seen.
    return Collect<routes::PortraitMarkStorySeen>(rewards, "HeroStorySeen", args, std::move(success),
                                                  std::move(failure));
}

RewardsOutput MetagamePortraitClient::CollectProgression(const std::string& heroKey, SuccessCallback success,
                                                         FailureCallback failure) {
    MetagamePortraitCache& cache = Provider().PortraitCache();
    // Passing this check also proves that the portrait exists, so GetPortrait below doesn't throw.
    if (!cache.HasPortraitProgressionPrizeToCollect(heroKey)) {
        if (success) success();
        return {};
    }
    // A copy on purpose, since collecting changes the cached portrait in place. If the collected
    // tier goes from 2 to 4, a reference would report 4 as both the old and the new value.
    const Portrait before = cache.GetPortrait(heroKey);
    const std::vector<Reward> rewards = cache.OptCollectProgression(heroKey);
    const Portrait& after = cache.GetPortrait(heroKey);
    AnalyticsWrapper::CollectPortraitProgression(
        heroKey, static_cast<std::int32_t>(before.MaxTier), static_cast<std::int32_t>(before.CollectedTier),
        static_cast<std::int32_t>(after.MaxTier), static_cast<std::int32_t>(after.CollectedTier));
    protos::PortraitCollectProgressionArgs args;
    args.set_heroinfoid(heroKey);
    return Collect<routes::PortraitCollectProgression>(rewards, "HeroPortraitProgressionRewards", args,
                                                       std::move(success), std::move(failure));
}

}  // namespace metagame
