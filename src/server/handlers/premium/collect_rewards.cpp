/*
 * Pays out the prizes of the advancement rewards as the player gets further in the campaign. A
 * login handler makes sure that the player's state has a status of that kind. The route then loads
 * the status into a PremiumStatus, lets it work out the rewards for the current chapter, saves the
 * new progress and grants them.
 */
#include <algorithm>

#include "metagame/economy/premium/metagame_premium_cache.h"
#include "metagame/economy/premium/premium_kinds.h"
#include "metagame/economy/store/metagame_advancement_rewards_config.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "protocol/collect_premium_rewards.pb.h"
#include "protocol/routes/premium.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

namespace {

// Adds a status with nothing but its kind when there is none, so callers always get an entry of
// the state that they can write to.
protos::PremiumStatus& FindStatus(RouteContext& context, std::string_view kind) {
    auto& statuses = *context.State().mutable_datapremium()->mutable_status();
    const auto status = std::ranges::find(statuses, kind, &protos::PremiumStatus::kind);
    if (status != statuses.end()) return *status;
    protos::PremiumStatus& added = *statuses.Add();
    added.set_kind(std::string(kind));
    return added;
}

// Called for what it does to the state; a status that is already there stays as it was.
const AtLogin addAdvancementRewards([](RouteContext& context) {
    FindStatus(context, metagame::PremiumKinds::AdvancementRewards);
});

}  // namespace

const Serve<routes::PremiumCollectRewards> collectPremiumRewards([](RouteContext& context,
                                                                    const protos::CollectPremiumRewards& args) {
    // Has to come before FindStatus, which would otherwise add a status for whatever kind the
    // client names.
    Require(args.kind() == metagame::PremiumKinds::AdvancementRewards, "No prizes of kind " + args.kind());
    protos::PremiumStatus& saved = FindStatus(context, args.kind());
    Require(saved.amount() > 0, "Prizes that were not bought");
    const auto* stage = Config<metagame::MetagameStagesConfig>(context).GetStageConfig(
        battle::MatchType::Campaign, context.Player().campaignstageid());
    metagame::MetagamePremiumCache::PremiumStatus status{saved.kind(), saved.amount(), saved.prizeprogress()};
    // A campaign stage that the config doesn't have counts as chapter 0.
    const auto rewards = status.CollectAdvancementRewards(Config<metagame::MetagameAdvancementRewardsConfig>(context),
                                                          stage ? stage->Chapter : 0);
    // status holds its own copy of the progress. Without this line the next request would start
    // from the old value.
    saved.set_prizeprogress(status.PrizeProgress);
    protos::RewardsResponse answer;
    *answer.mutable_rewards() = GrantRewards(context, rewards);
    return answer;
});

}  // namespace server
