/*
 * Keeps the player's idle rewards. The state lies in the player's datatimer message: each route
 * reads it into an IdleRewards, changes that and writes it back whole. The two collecting routes
 * must write it back before they call Give, which copies the stored timer into the answer.
 * Refreshing and collecting go by a checked client time, fast rewards by the server's own. At
 * log-in, moments that lie too far ahead are pulled back.
 */
#include "metagame/progression/timer/idle_rewards.h"

#include "metagame/economy/currencies/currencies.h"
#include "metagame/economy/vip/metagame_vip_config.h"
#include "metagame/heroes/gear/metagame_gear_config.h"
#include "metagame/progression/timer/metagame_timer_config.h"
#include "protocol/collect_rewards.pb.h"
#include "protocol/refresh_timer.pb.h"
#include "protocol/routes/timer.h"
#include "server/handlers/economy/balances.h"
#include "server/handlers/economy/client_time.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/economy/pockets.h"
#include "server/handlers/quests/quest_steps.h"
#include "server/moments.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using metagame::IdleRewardRules;
using metagame::IdleRewards;
using metagame::Reward;

namespace {

// Reads the player's stage and VIP experience at the time of the call, so rules shouldn't be kept
// from one request to the next.
IdleRewardRules GetRules(RouteContext& context) {
    const auto& stages = Config<metagame::MetagameStagesConfig>(context);
    return {.Timer = Config<metagame::MetagameTimerConfig>(context),
            .Stage = stages.GetCampaignStage(context.Player().campaignstageid()),
            .Gears = Config<metagame::MetagameGearConfig>(context),
            .VIP = Config<metagame::MetagameVIPConfig>(context),
            .VIPExp = context.Player().vipexp()};
}

// Only so much gathers between two collections. Who could date them back would collect that much again and again for
// one long absence, so a request that has waited longer counts as made a moment ago.
std::int64_t GetRecentClientTime(const RouteContext& context, std::int64_t clientNow) {
    constexpr std::int64_t longestWait = 5 * 60;
    // With the server at 10,000, a checked time of 9,900 stays, while 9,000 becomes 9,700, which
    // is 300 before the present.
    return std::max(CheckClientTime(context, clientNow), context.Now() - longestWait);
}

// Expects the changed timer to be stored already. The quest step counts the soft currency found in
// the granted rewards, one notice for each such entry, and the pockets are read after the grant so
// that they include it.
protos::CollectRewardsResponse Give(RouteContext& context, const std::vector<Reward>& rewards, std::int64_t at) {
    protos::CollectRewardsResponse answer;
    *answer.mutable_rewards() = GrantRewards(context, rewards, at);
    for (const protos::Reward& reward : answer.rewards()) {
        if (reward.category() == metagame::Categories::Currency && reward.type() == metagame::Currencies::Soft)
            NotifyQuestStep(context, "accumulate_oxi_soft", reward.amount());
    }
    *answer.mutable_pockets() = GetPockets(context);
    *answer.mutable_datatimer() = context.State().datatimer();
    return answer;
}

const AtLogin setRight([](RouteContext& context) {
    if (Config<metagame::MetagameStagesConfig>(context).CampaignStages.empty()) return;  // content without a game
    const IdleRewardRules rules = GetRules(context);
    const std::int64_t now = context.Now();
    IdleRewards state(context.State().datatimer());
    // With now at 1,000, a kept 1,200 becomes 1,000 and a kept 900 stays. The reset may lie ahead,
    // but no further than the next one counted from now.
    state.LastCollect = NoLaterThan(now, state.LastCollect);
    state.LastRefresh = NoLaterThan(now, state.LastRefresh);
    state.NextFastRewardReset = NoLaterThan(rules.Timer.FastRewards.NextReset(now), state.NextFastRewardReset);
    // Comes after the moments are put right, so that it works on the corrected state.
    state.FollowCounters(rules);
    *context.State().mutable_datatimer() = state.ToProto();
});

}  // namespace

const Serve<routes::RefreshTimer> refreshTimer([](RouteContext& context, const protos::RefreshTimerArgs& args) {
    IdleRewards state(context.State().datatimer());
    const std::int64_t now = GetRecentClientTime(context, args.unixclientnow());
    // A client time may lie up to 300 before the server's, and so before the last refresh; the
    // state is then answered as it stands and doesn't go backwards.
    if (now >= state.LastRefresh) state.Refresh(GetRules(context), now);
    *context.State().mutable_datatimer() = state.ToProto();
    protos::RefreshTimerResponse answer;
    *answer.mutable_datatimer() = context.State().datatimer();
    return answer;
});

const Serve<routes::TimerCollectRewards> collectRewards([](RouteContext& context,
                                                           const protos::CollectRewardsArgs& args) {
    const IdleRewardRules rules = GetRules(context);
    IdleRewards state(context.State().datatimer());
    // Held at the last collection or later, so LastCollect can't move back and open the same
    // stretch of time again.
    const std::int64_t now = std::max(GetRecentClientTime(context, args.unixclientnow()), state.LastCollect);
    state.Refresh(rules, now);
    // Taken after Refresh, to include what that adds up to now, and emptied in the same step, so
    // that a second collection doesn't give them again.
    const std::vector<Reward> rewards = std::exchange(state.Rewards, {});
    state.LastCollect = now;
    state.FollowCounters(rules);
    *context.State().mutable_datatimer() = state.ToProto();
    NotifyQuestStep(context, "collect_time_rewards");
    return Give(context, rewards, now);
});

const Serve<routes::TimerCollectFastRewards> collectFastRewards([](RouteContext& context,
                                                                   const protos::CollectRewardsArgs&) {
    const IdleRewardRules rules = GetRules(context);
    IdleRewards state(context.State().datatimer());
    // The uses before this one. With a limit of 3, the counts 0, 1 and 2 pass and 3 is refused;
    // the cost is also looked up by this count, so it must be read before UseFastReward.
    const std::int32_t uses = state.GetFastRewardUses(context.Now());
    Require(uses < rules.Timer.FastRewards.UsesWithVIP(rules.VIP, rules.VIPExp), "No fast reward left today");
    const std::int32_t cost = rules.Timer.FastRewards.GetCost(uses);
    if (cost > 0) Spend(context, {metagame::Currencies::Hard, cost});
    state.UseFastReward(rules.Timer, context.Now());
    *context.State().mutable_datatimer() = state.ToProto();
    NotifyQuestStep(context, "collect_fast_rewards");
    // Worked out for a fixed duration from the rules; the rewards gathered in the state are not
    // what is given here.
    return Give(context, IdleRewards::GetRewardsFor(rules, rules.Timer.FastRewardsDuration, context.Now()),
                context.Now());
});

}  // namespace server
