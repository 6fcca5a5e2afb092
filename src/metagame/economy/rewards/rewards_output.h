#pragma once

#include <vector>

#include "metagame/economy/rewards/reward.h"

namespace analytics {
struct AnalyticsRewardInfo;
}
namespace google::protobuf {
template <typename Element>
class RepeatedPtrField;
}

namespace metagame {

// What became of rewards: those that reached the player, and those that wait in the mailbox because there was no room.
struct RewardsOutput {
    bool HasAny() const { return !Delivered.empty() || !Mailed.empty(); }
    void Sum(const RewardsOutput& other);
    // The delivered ones, then the mailed ones.
    std::vector<Reward> GetAll() const;

    std::vector<Reward> Delivered;
    std::vector<Reward> Mailed;
};

// A message holds no more than 32 bits of an amount. What is beyond takes further messages, and is whole again here.
std::vector<Reward> ToRewards(const google::protobuf::RepeatedPtrField<protos::Reward>& messages);
void AddMessages(google::protobuf::RepeatedPtrField<protos::Reward>& messages, const Reward& reward);
std::vector<analytics::AnalyticsRewardInfo> ToAnalytics(const std::vector<Reward>& rewards);

}  // namespace metagame
