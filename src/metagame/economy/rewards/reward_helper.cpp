/*
 * Adds up, takes away and doubles amounts in lists of rewards. SumRewards() and
 * LocalDoubleReward() return a new list and leave their input alone, while MergeRewards(),
 * TakeOut() and MarkDoubled() change the list they are given. Both doubling functions go by
 * CanDouble().
 */
#include "metagame/economy/rewards/reward_helper.h"

#include <algorithm>
#include <unordered_map>

#include "metagame/economy/currencies/currencies.h"

namespace metagame::RewardHelper {

std::vector<Reward> SumRewards(const std::vector<Reward>& rewards) {
    // Holds indexes into sums rather than pointers, since sums may move its elements as it grows.
    std::unordered_map<std::string, std::size_t> places;
    std::vector<Reward> sums;
    for (const Reward& reward : rewards) {
        const std::string key = reward.Category + "::" + reward.Type;
        if (const auto place = places.find(key); place != places.end()) {
            sums[place->second].Amount += reward.Amount;
        } else {
            places.emplace(key, sums.size());
            sums.emplace_back(reward.Category, reward.Type, reward.Amount);
        }
    }
    return sums;
}

void MergeRewards(std::vector<Reward>& rewards, const Reward& added) {
    const auto same = std::ranges::find_if(rewards, [&](const Reward& reward) {
        return reward.IsSameReward(added) && reward.Tier == added.Tier && reward.Faction == added.Faction;
    });
    if (same == rewards.end()) {
        rewards.push_back(added);
    } else {
        same->Amount += added.Amount;
    }
}

std::int64_t TakeOut(std::vector<Reward>& rewards, const Reward& taken) {
    std::int64_t rest = taken.Amount;
    for (Reward& reward : rewards) {
        if (!reward.IsSameReward(taken)) continue;
        // Taking 50 from pieces of 30 and 40 empties the first, leaves 20 in the second and
        // returns 50. Taking 100 from them empties both and returns 70.
        const std::int64_t found = std::min(rest, reward.Amount);
        rest -= found;
        reward.Amount -= found;
    }
    std::erase_if(rewards, [&](const Reward& reward) { return reward.IsSameReward(taken) && reward.Amount == 0; });
    return taken.Amount - rest;
}

bool CanDouble(const Reward& reward) {
    return reward.Category == Categories::Currency ? reward.Type != Currencies::Hard
                                                   : reward.Category != Categories::Chest;
}

void MarkDoubled(std::vector<Reward>& rewards, bool doubled) {
    for (Reward& reward : rewards) reward.DoubleRewards = doubled && CanDouble(reward);
}

// Unlike MarkDoubled(), this changes amounts too. Without `doubled` the copy keeps the marks it
// came with, where MarkDoubled() would clear them.
std::vector<Reward> LocalDoubleReward(const std::vector<Reward>& rewards, bool doubled) {
    std::vector<Reward> list = rewards;
    for (Reward& reward : list) {
        if (!doubled || !CanDouble(reward)) continue;
        reward = reward.Multiply(2);
        reward.DoubleRewards = true;
    }
    return list;
}

}  // namespace metagame::RewardHelper
