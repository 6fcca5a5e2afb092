/*
 * Collects idle rewards from the server and checks the locally worked out ones against it. Both
 * collecting methods note quest steps and analytics first, send the request, and after a good
 * answer let TakeOver bring rewards, balances and timer state into the caches. RefreshTimer works
 * locally and asks the server only when chests were drawn; CompareDataTimer then judges the
 * answer. That result goes to analytics and the log, and doesn't replace the local state.
 */
#include "metagame/progression/timer/metagame_timer_client.h"

#include <fmt/format.h>

#include <algorithm>

#include "analytics/catalogue/analytics_wrapper.h"
#include "engine/core/log.h"
#include "foundation/storage/local_persistence_player.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/answered_balances.h"
#include "metagame/economy/currencies/currencies.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/progression/stages/campaign_place.h"
#include "metagame/progression/timer/metagame_timer_cache.h"
#include "metagame/progression/timer/metagame_timer_config.h"
#include "protocol/collect_rewards.pb.h"
#include "protocol/refresh_timer.pb.h"
#include "protocol/routes/timer.h"

namespace metagame {

using analytics::AnalyticsWrapper;

engine::Task<Result<RewardsOutput>> MetagameTimerClient::CollectRewards(engine::CancellationToken token) {
    // One reading of the clock serves both the request and the analytics, so that they speak of
    // the same moment.
    const std::int64_t now = Provider().SafeClock().Now();
    protos::CollectRewardsArgs args;
    args.set_unixclientnow(now);
    args.set_currencyhash(Provider().CurrenciesCache().GetHash());
    Provider().QuestCache().OptNotifyStep("collect_time_rewards", 1);
    const std::int32_t count = Provider().LocalPersistence().OxiRewardsCollectCounter() + 1;
    Provider().LocalPersistence().SetOxiRewardsCollectCounter(count);
    const MetagameTimerCache& timer = Provider().TimerCache();
    // Has to come before the answer is taken over, since UpdateCache replaces LastCollect and with
    // it the time gathered. The first duration stops at the limit, the second is the full time
    // since the last collection.
    AnalyticsWrapper::CollectOXIRewards(count, timer.GetRewardsTime(), now - timer.LastCollect(),
                                        GetCampaignPlace(Provider()).StageCode);

    // Made before the request goes out and kept in the coroutine's frame across the wait, so that
    // TakeOver can use it with the answer.
    const AnsweredBalances balances(Provider());
    auto request = engine::WithToken(RequestTask<routes::TimerCollectRewards>(args), token);
    const Result<protos::CollectRewardsResponse> answer = co_await request;
    if (!answer) co_return answer.Error;
    co_return TakeOver(answer.Data, "OxiRewards", balances, "CollectOXIRewards");
}

engine::Task<Result<RewardsOutput>> MetagameTimerClient::CollectFastRewards(engine::CancellationToken token) {
    protos::CollectRewardsArgs args;
    args.set_currencyhash(Provider().CurrenciesCache().GetHash());
    // The price must be looked up before OptUseFastReward raises the count. The first use of a day
    // has index 0 and so costs Cost[0]; looked up afterwards it would be Cost[1].
    const std::int64_t price =
        Provider().ConfigCache().TimerConfig().FastRewards.GetCost(Provider().TimerCache().FastRewardUses());
    Provider().TimerCache().OptUseFastReward();
    Provider().QuestCache().OptNotifyStep("collect_fast_rewards", 1);
    // Here the count already includes this use, so the first of a day is reported as 1.
    AnalyticsWrapper::CollectFastRewards(Provider().TimerCache().FastRewardUses(),
                                         GetCampaignPlace(Provider()).StageCode);

    const AnsweredBalances balances(Provider());
    auto request = engine::WithToken(RequestTask<routes::TimerCollectFastRewards>(args), token);
    const Result<protos::CollectRewardsResponse> answer = co_await request;
    if (!answer) co_return answer.Error;
    // Paid only after a good answer: a refusal has returned above, with the price still unspent.
    balances.Pay({Currencies::Hard, price}, "CollectFastRewards");
    co_return TakeOver(answer.Data, "OxiFastRewards", balances, "CollectFastRewards");
}

namespace {

// For those who look after the game: what it has worked out, beside what the server has.
void LogBoth(const IdleRewards& own, const IdleRewards& server) {
    using engine::LogInfo;
    LogInfo("==== lastCollect => {}  {}", own.LastCollect, server.LastCollect);
    LogInfo("==== LastRefresh => {}  {}", own.LastRefresh, server.LastRefresh);
    LogInfo("==== NextFastRewardReset => {}  {}", own.NextFastRewardReset, server.NextFastRewardReset);
    LogInfo("==== carryOver sz1 = {}  sz2 = {}", own.CarryOver.size(), server.CarryOver.size());
    // at throws on a missing key, so this relies on CompareDataTimer having compared the two maps
    // before it calls LogBoth.
    for (const auto& [key, seconds] : own.CarryOver)
        LogInfo("==== carryOver  {}   {}", seconds, server.CarryOver.at(key));
    LogInfo("==== Rewards sz1 = {}  sz2 = {}", own.Rewards.size(), server.Rewards.size());
    const auto log = [](const char* side, const Reward& reward) {
        LogInfo("==== Rewards {} => {} {} {} {} {} {} {} {}", side, reward.Category, reward.Type, reward.Amount,
                base::ToText(reward.Tier), reward.Id, reward.Faction, reward.DurationSeconds, reward.UnixExpiresAt);
    };
    // Indexes both lists by the size of one, which holds because CompareDataTimer has found them
    // equally long. The rewards in a pair may still differ, as the order isn't the same on both
    // sides.
    for (std::size_t i = 0; i < own.Rewards.size(); ++i) {
        log("D1", own.Rewards[i]);
        log("D2", server.Rewards[i]);
    }
}

}  // namespace

RewardsOutput MetagameTimerClient::TakeOver(const protos::CollectRewardsResponse& answer,
                                            const std::string& rewardsOrigin, const AnsweredBalances& balances,
                                            const std::string& balancesOrigin) {
    const std::vector<Reward> rewards = ToRewards(answer.rewards());
    // The rewards go in before the answer's pockets, so that the server's balances come after
    // whatever applying the rewards has changed.
    RewardsOutput output = Rewards().ApplyRewards(rewards, rewardsOrigin, false);
    balances.Take(ToCurrencies(answer.pockets()), {}, balancesOrigin);
    Provider().TimerCache().UpdateCache(answer.datatimer());
    // Each soft currency reward is noted on its own with its amount as the progress: 100 and 50
    // make two steps that add up to 150.
    for (const Reward& reward : rewards) {
        if (reward.Category != Categories::Currency || reward.Type != Currencies::Soft) continue;
        Provider().QuestCache().OptNotifyStep("accumulate_oxi_soft", reward.Amount);
    }
    return output;
}

void MetagameTimerClient::RefreshTimer(SuccessCallback success, FailureCallback failure) {
    const std::int64_t now = Provider().SafeClock().Now();
    // Without chests there was no draw to confirm, so success runs at once, before this method
    // returns, and failure isn't used.
    if (!Provider().TimerCache().OptRefreshTimer(now)) {
        if (success) success();
        return;
    }
    protos::RefreshTimerArgs args;
    // Must be the very now that the local refresh used: it bounds the time counted and seeds the
    // chest draws, so another second could give other contents.
    args.set_unixclientnow(now);
    // The answer's handler holds this, so the client has to outlive the request. Success also runs
    // when the states differ, since only a failed request counts as failure; the difference goes
    // to analytics.
    Request<routes::RefreshTimer>(
        args,
        [this, success = std::move(success)](const protos::RefreshTimerResponse& answer) {
            const auto [isEqual, difference] = CompareDataTimer(answer.datatimer());
            if (isEqual) {
                AnalyticsWrapper::ValidRefreshTimer();
            } else {
                AnalyticsWrapper::ErrorRefreshTimer(difference);
            }
            if (success) success();
        },
        std::move(failure));
}

// Goes from single values to sizes to contents and stops at the first difference. Because the
// sizes are compared first, the loops need to walk only the game's own side. Only equal states
// reach LogBoth.
std::pair<bool, std::string> MetagameTimerClient::CompareDataTimer(const protos::DataTimer& server) const {
    const MetagameTimerCache& own = Provider().TimerCache();
    const IdleRewards other(server);
    const auto differ = [](std::string difference) { return std::pair(false, std::move(difference)); };

    if (own.LastCollect() != other.LastCollect) {
        return differ(fmt::format("LastCollect  {}  {}", own.LastCollect(), other.LastCollect));
    }
    if (own.LastRefresh() != other.LastRefresh) {
        return differ(fmt::format("LastCollect  {}  {}", own.LastRefresh(), other.LastRefresh));
    }
    if (own.NextFastRewardReset() != other.NextFastRewardReset) {
        return differ(fmt::format("NextFastRewardReset  {}  {}", own.NextFastRewardReset(), other.NextFastRewardReset));
    }
    if (own.CarryOver().size() != other.CarryOver.size()) {
        return differ(fmt::format("CarryOver.Count  {}  {}", own.CarryOver().size(), other.CarryOver.size()));
    }
    if (own.Rewards().size() != other.Rewards.size()) {
        return differ(fmt::format("Rewards.Count  {}  {}", own.Rewards().size(), other.Rewards.size()));
    }
    for (const auto& [key, seconds] : own.CarryOver()) {
        const auto found = other.CarryOver.find(key);
        const std::int64_t theirs = found == other.CarryOver.end() ? -999 : found->second;
        if (seconds != theirs) return differ(fmt::format("CarryOver[{}]  {}   {}", key, seconds, theirs));
    }
    const auto describe = [](const Reward& reward) {
        return fmt::format("{}_{}_{}_{}", reward.Category, reward.Type, reward.Amount, base::ToText(reward.Tier));
    };
    // Each side has gathered them in an order of its own.
    std::vector<Reward> theirs = other.Rewards;
    // Each match is taken out of the copy, so that duplicates count: own A, A, B against A, B, B
    // fails at the second A, which a plain search would have found again.
    for (const Reward& mine : own.Rewards()) {
        const auto same = std::ranges::find_if(
            theirs, [&](const Reward& reward) { return reward.IsSameReward(mine) && reward.Amount == mine.Amount; });
        // front is valid here: the lists began equally long and each earlier round removed one, so
        // at least one is left. It is merely the first unmatched reward, not necessarily the
        // counterpart.
        if (same == theirs.end()) return differ(describe(mine) + "  " + describe(theirs.front()));
        theirs.erase(same);
    }
    LogBoth(own.State(), other);
    return {true, ""};
}

}  // namespace metagame
