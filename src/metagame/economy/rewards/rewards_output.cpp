/*
 * Joins lists of rewards and carries them into and out of messages and analytics. AddMessages()
 * cuts up an amount too large for one message and ToRewards() joins the pieces, so both must agree
 * on MostOfMessage, and the pieces must stay next to each other.
 */
#include "metagame/economy/rewards/rewards_output.h"

#include <limits>
#include <utility>

#include "analytics/catalogue/models.h"
#include "protocol/reward.pb.h"

namespace metagame {

namespace {

constexpr std::int64_t MostOfMessage = std::numeric_limits<std::uint32_t>::max();

}  // namespace

void RewardsOutput::Sum(const RewardsOutput& other) {
    Delivered.insert(Delivered.end(), other.Delivered.begin(), other.Delivered.end());
    Mailed.insert(Mailed.end(), other.Mailed.begin(), other.Mailed.end());
}

std::vector<Reward> RewardsOutput::GetAll() const {
    std::vector<Reward> all = Delivered;
    all.insert(all.end(), Mailed.begin(), Mailed.end());
    return all;
}

std::vector<Reward> ToRewards(const google::protobuf::RepeatedPtrField<protos::Reward>& messages) {
    std::vector<Reward> rewards;
    rewards.reserve(static_cast<std::size_t>(messages.size()));
    bool goesOn = false;
    for (const protos::Reward& message : messages) {
        Reward reward(message);
        // 5,000,000,000 arrives as 4,294,967,295 and 705,032,705 and is added up here. back() is
        // safe to call, since goesOn is false until a reward has been stored.
        if (goesOn && rewards.back().IsSameReward(reward)) {
            rewards.back().Amount += reward.Amount;
        } else {
            rewards.push_back(std::move(reward));
        }
        // Asks the message, not the sum in rewards, which is already beyond MostOfMessage after a
        // second full piece.
        goesOn = message.amount() == MostOfMessage;
    }
    return rewards;
}

void AddMessages(google::protobuf::RepeatedPtrField<protos::Reward>& messages, const Reward& reward) {
    Reward rest = reward;
    // An amount of exactly MostOfMessage skips the loop and goes out as one message, with no empty
    // one behind it.
    for (; rest.Amount > MostOfMessage; rest.Amount -= MostOfMessage) *messages.Add() = rest.ToProto();
    *messages.Add() = rest.ToProto();
}

std::vector<analytics::AnalyticsRewardInfo> ToAnalytics(const std::vector<Reward>& rewards) {
    std::vector<analytics::AnalyticsRewardInfo> infos;
    infos.reserve(rewards.size());
    for (const Reward& reward : rewards) {
        // The values go in by position, so their order has to follow AnalyticsRewardInfo; swapped
        // strings would still compile.
        infos.push_back({reward.Category, reward.Type, reward.Amount, static_cast<std::int32_t>(reward.Tier), reward.Id,
                         reward.Faction});
    }
    return infos;
}

}  // namespace metagame
