#include "metagame/progression/events/metagame_player_event_client.h"

#include "foundation/time/safe_clock.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "protocol/base.pb.h"
#include "protocol/collect_player_event_rewards.pb.h"
#include "protocol/get_and_create_events.pb.h"
#include "protocol/reward.pb.h"

namespace metagame {

void MetagamePlayerEventClient::SubscribeToRoutes() {
    Subscribe<routes::RefreshEvents>([this](const protos::DefaultPush&) { GetAndCreateEvents().Forget(); });
}

engine::Task<Result<>> MetagamePlayerEventClient::GetAndCreateEvents() {
    auto request = RequestOffQueueTask<routes::GetAndCreateEvents>(protos::DefaultArgs());
    const Result<protos::GetAndCreateEventsResponse> answer = co_await request;
    if (answer) Provider().PlayerEventsCache().UpdateCache(answer.Data.dataplayerevents());
    co_return answer;
}

std::optional<RewardsOutput> MetagamePlayerEventClient::CollectPlayerEventRewards(const PlayerEvent& playerEvent,
                                                                                  SuccessCallback success,
                                                                                  FailureCallback failure) {
    protos::CollectPlayerEventRewardsArgs args;
    args.set_eventid(playerEvent.Id);
    args.set_unixclientnow(Provider().SafeClock().Now());
    const std::string origin = "CollectEventRewards:" + playerEvent.Key;
    auto [isCollected, rewards] = Provider().PlayerEventsCache().OptCollectPlayerEventRewards(args);
    if (!isCollected) return std::nullopt;
    return Collect<routes::CollectPlayerEventRewards>(std::move(rewards), origin, args, std::move(success),
                                                      std::move(failure));
}

}  // namespace metagame
