#include "metagame/economy/rewards/rewards_output.h"

#include "analytics/catalogue/models.h"
#include "protocol/reward.pb.h"

namespace metagame {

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
    return {messages.begin(), messages.end()};
}

std::vector<analytics::AnalyticsRewardInfo> ToAnalytics(const std::vector<Reward>& rewards) {
    std::vector<analytics::AnalyticsRewardInfo> infos;
    infos.reserve(rewards.size());
    for (const Reward& reward : rewards) {
        infos.push_back({reward.Category, reward.Type, reward.Amount, static_cast<std::int32_t>(reward.Tier), reward.Id,
                         reward.Faction});
    }
    return infos;
}

}  // namespace metagame
