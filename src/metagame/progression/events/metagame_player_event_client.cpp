/*
 * Fetches the player's events from the server and collects their rewards. A push starts
 * GetAndCreateEvents, and so does the events cache when its next change is due; the answer goes
 * back into that cache, which then sets its next wait. Collecting goes through the cache first and
 * reaches the server only if the cache agrees.
 */
#include "metagame/progression/events/metagame_player_event_client.h"

#include <algorithm>

#include "foundation/time/safe_clock.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/progression/quests/metagame_quest_client.h"
#include "protocol/base.pb.h"
#include "protocol/collect_player_event_rewards.pb.h"
#include "protocol/get_and_create_events.pb.h"
#include "protocol/reward.pb.h"
#include "protocol/routes/player_events.h"

namespace metagame {

void MetagamePlayerEventClient::SubscribeToRoutes() {
    Subscribe<routes::RefreshEvents>([this](const protos::DefaultPush&) { GetAndCreateEvents().Forget(); });
}

engine::Task<Result<>> MetagamePlayerEventClient::GetAndCreateEvents() {
    auto request = RefreshTask<routes::GetAndCreateEvents>(protos::DefaultArgs());
    const Result<protos::GetAndCreateEventsResponse> answer = co_await request;
    // A failed request leaves before the cache is touched, so the events known so far remain.
    if (!answer) co_return answer;
    Provider().PlayerEventsCache().UpdateCache(answer.Data.dataplayerevents());
    // This must follow UpdateCache, because the check reads the new events from the cache. The
    // quests are fetched without waiting, so the caller may get its answer before they arrive.
    if (IsAnyQuestMissing()) Provider().QuestClient().RefreshQuests().Forget();
    co_return answer;
}

// Quests can't be shown before their events are known.
bool MetagamePlayerEventClient::IsAnyQuestMissing() const {
    const auto& quests = Provider().ConfigCache().QuestConfig();
    // Passing true includes events whose feature is still locked, so their quests get loaded as
    // well.
    const auto events = Provider().PlayerEventsCache().GetAvailableEvents(Provider().SafeClock().Now(), true);
    return std::ranges::any_of(events, [&](const PlayerEvent& event) {
        // Kinds without quest info in the config are skipped; otherwise they would count as
        // missing a quest forever.
        return quests.TryGetEventQuestInfo(event.Kind()) && !Provider().QuestCache().HasQuestId(event.Key);
    });
}

std::optional<RewardsOutput> MetagamePlayerEventClient::CollectPlayerEventRewards(const PlayerEvent& playerEvent,
                                                                                  SuccessCallback success,
                                                                                  FailureCallback failure) {
    protos::CollectPlayerEventRewardsArgs args;
    args.set_eventid(playerEvent.Id);
    // The cache checks availability against this same time, so both sides judge the same moment.
    args.set_unixclientnow(Provider().SafeClock().Now());
    const std::string origin = "CollectEventRewards:" + playerEvent.Key;
    // The cache marks the event as collected before the request goes out. A second call for it
    // therefore gets false here and sends nothing.
    auto [isCollected, rewards] = Provider().PlayerEventsCache().OptCollectPlayerEventRewards(args);
    if (!isCollected) return std::nullopt;
    return Collect<routes::CollectPlayerEventRewards>(std::move(rewards), origin, args, std::move(success),
                                                      std::move(failure));
}

}  // namespace metagame
