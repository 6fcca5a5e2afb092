/*
 * Works out what a player earns for time away and keeps the state between refreshes. Refresh takes
 * the seconds since LastRefresh, up to a limit after LastCollect; Earn divides them by the
 * cooldown of each reward line, adds the yield to Rewards and leaves the remainder in CarryOver.
 * FollowCounters then shifts those remainders to match the counters on show. The time comes in as
 * an argument and also seeds the chest draws, so that two sides can repeat the same calculation.
 */
#include "metagame/progression/timer/idle_rewards.h"

#include <algorithm>

#include "foundation/util/rng.h"
#include "metagame/economy/chests/chest_helper.h"
#include "metagame/economy/currencies/currencies.h"
#include "metagame/economy/rewards/reward_helper.h"
#include "metagame/economy/rewards/rewards_output.h"
#include "metagame/economy/vip/metagame_vip_config.h"
#include "metagame/progression/timer/metagame_timer_config.h"
#include "protocol/data_timer.pb.h"
#include "protocol/reward.pb.h"

namespace metagame {

namespace {

// The place keeps two lines with the same reward apart; the reward key lets a remainder lapse when
// another stage has something else at that place.
std::string GetLineKey(std::size_t line, const Reward& reward) {
    return std::to_string(line) + ":" + reward.GetRewardKey();
}

// Turns seconds into rewards: returns what is left of them for each line of the stage.
std::map<std::string, std::int64_t> Earn(const IdleRewardRules& rules, std::int64_t seconds,
                                         const std::map<std::string, std::int64_t>& carryOver, std::int64_t now,
                                         std::vector<Reward>& rewards, bool& hasOpenedChests) {
    foundation::Utils::Rng rng(static_cast<std::uint64_t>(now));
    std::map<std::string, std::int64_t> left;
    std::size_t line = 0;
    for (const auto& reward : rules.Stage.TimerRewards) {
        // The place counts up before the cooldown check, so that skipped lines keep their number
        // and the keys agree with the index FollowCounters derives.
        const std::string key = GetLineKey(line++, reward);
        if (reward.Cooldown <= 0) continue;
        const auto carried = carryOver.find(key);
        const std::int64_t time = seconds + (carried == carryOver.end() ? 0 : carried->second);
        // With a cooldown of 60, 130 seconds and 15 carried make 145: 2 times, 25 left. A negative
        // sum gives 0 times and is carried on whole, as a debt that later seconds pay off.
        const std::int64_t times = std::max<std::int64_t>(0, time / reward.Cooldown);
        if (times > 0) {
            const std::int64_t amount = rules.GetAmount(reward, times);
            if (reward.Category == Categories::Chest) {
                hasOpenedChests = true;
                for (Reward& content : Chests::GenerateChestContentReward(reward.Type, amount, rules.Gears, rng)) {
                    rewards.push_back(std::move(content));
                }
            } else {
                RewardHelper::MergeRewards(rewards, Reward(reward.Category, reward.Type, amount));
            }
        }
        if (const std::int64_t rest = time - times * reward.Cooldown; rest != 0) left[key] = rest;
    }
    return left;
}

}  // namespace

std::int64_t IdleRewardRules::GetAmount(const MetagameStagesConfig::TimerRewardConfig& reward,
                                        std::int64_t times) const {
    std::int64_t percent = 100;
    if (reward.Type == Currencies::HeroExp) percent += VIP.GetVIPValue("vip_oxi_hero_exp", VIPExp);
    if (reward.Type == Currencies::Soft) percent += VIP.GetVIPValue("vip_oxi_gold", VIPExp);
    // Divides last, so that rounding down happens once: 10 * 3 * 125 / 100 gives 37.
    return reward.Amount * times * percent / 100;
}

IdleRewards::IdleRewards(const protos::DataTimer& message)
    : LastCollect(message.lastcollect()),
      LastFastRewardCount(message.lastfastrewardcount()),
      NextFastRewardReset(message.nextfastrewardreset()),
      LastRefresh(message.lastrefresh()),
      Rewards(ToRewards(message.rewards())),
      CarryOver(message.carryover().begin(), message.carryover().end()) {}

protos::DataTimer IdleRewards::ToProto() const {
    protos::DataTimer message;
    message.set_lastcollect(LastCollect);
    message.set_lastfastrewardcount(LastFastRewardCount);
    message.set_nextfastrewardreset(NextFastRewardReset);
    message.set_lastrefresh(LastRefresh);
    for (const Reward& reward : Rewards) *message.add_rewards() = reward.ToProto();
    message.mutable_carryover()->insert(CarryOver.begin(), CarryOver.end());
    return message;
}

bool IdleRewards::Refresh(const IdleRewardRules& rules, std::int64_t now) {
    const std::int64_t longest = rules.Timer.MaxRewardsWithVIP(rules.VIP, rules.VIPExp);
    // With LastCollect 1000, a limit of 3600 and LastRefresh 4000, a refresh at 5000 counts 600
    // seconds, up to 4600. The next one finds the end before LastRefresh and counts 0.
    const std::int64_t end = std::min(now, LastCollect + longest);
    bool hasOpenedChests = false;
    CarryOver = Earn(rules, std::max<std::int64_t>(0, end - LastRefresh), CarryOver, now, Rewards, hasOpenedChests);
    // Never moves back, or an earlier now would let the same seconds count twice.
    LastRefresh = std::max(LastRefresh, now);
    return hasOpenedChests;
}

void IdleRewards::FollowCounters(const IdleRewardRules& rules) {
    const std::int64_t longest = rules.Timer.MaxRewardsWithVIP(rules.VIP, rules.VIPExp);
    const std::int64_t gathered = std::clamp<std::int64_t>(LastRefresh - LastCollect, 0, longest);
    for (const std::string_view type : MetagameStagesConfig::TimerRewardTypes) {
        const auto* reward = rules.Stage.GetTimerRewardByType(type);
        if (!reward || reward->Cooldown <= 0) continue;
        std::int64_t& carried =
            CarryOver[GetLineKey(static_cast<std::size_t>(reward - rules.Stage.TimerRewards.data()), *reward)];
        // With how much this line began after the last collection.
        const std::int64_t began = ((carried - gathered) % reward->Cooldown + reward->Cooldown) % reward->Cooldown;
        // Cooldown 60, LastCollect 1000, 100 seconds gathered, 50 carried: the line began with 10,
        // but the counter with 1000 % 60 = 40. Carried becomes 80, so the next Earn gives the
        // reward that was due and leaves 20.
        carried += LastCollect % reward->Cooldown - began;
    }
    // Earn stores no zeros either; CompareDataTimer compares the sizes of these maps, so both have
    // to leave them out.
    std::erase_if(CarryOver, [](const auto& entry) { return entry.second == 0; });
}

std::vector<Reward> IdleRewards::GetRewardsFor(const IdleRewardRules& rules, std::int64_t seconds, std::int64_t now) {
    std::vector<Reward> rewards;
    bool hasOpenedChests = false;
    Earn(rules, seconds, {}, now, rewards, hasOpenedChests);
    return rewards;
}

void IdleRewards::UseFastReward(const MetagameTimerConfig& config, std::int64_t now) {
    // The uses have to be read before the reset moves on: with the new reset in place, a count
    // from an earlier day would still seem valid.
    LastFastRewardCount = GetFastRewardUses(now) + 1;
    NextFastRewardReset = config.FastRewards.NextReset(now);
}

}  // namespace metagame
