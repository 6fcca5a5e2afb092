#pragma once

#include <vector>

#include "metagame/economy/rewards/reward.h"

// Sums, differences and doubling of rewards.
namespace metagame::RewardHelper {

// One reward for each category and type, in the order in which they first come; of the other members nothing is kept.
std::vector<Reward> SumRewards(const std::vector<Reward>& rewards);
// Adds to the same reward of a list, if it has one. Heroes and gear of another tier or faction stay apart.
void MergeRewards(std::vector<Reward>& rewards, const Reward& added);
// Takes a reward off a list that may hold it in several pieces. Returns how much of it was there.
std::int64_t TakeOut(std::vector<Reward>& rewards, const Reward& taken);
// Events double everything but hard currency and chests.
bool CanDouble(const Reward& reward);
// Marks what is shown as doubled, or clears all marks.
void MarkDoubled(std::vector<Reward>& rewards, bool doubled);
std::vector<Reward> LocalDoubleReward(const std::vector<Reward>& rewards, bool doubled);

}  // namespace metagame::RewardHelper
