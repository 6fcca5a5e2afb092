#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "metagame/economy/rewards/rewarding_client.h"
#include "metagame/progression/quests/quest.h"

namespace metagame {

// Collects what quests bring. The player has it at once, before the server answers.
class MetagameQuestClient final : public RewardingClient {
public:
    using RewardingClient::RewardingClient;

    engine::Task<Result<>> RefreshQuests();

    RewardsOutput CollectQuestGroupMission(const std::string& questId, const std::string& groupMissionId,
                                           SuccessCallback success, FailureCallback failure);
    std::pair<RewardsOutput, std::vector<Quest::MissionPtr>> CollectQuestMissions(const std::string& questId,
                                                                                  const std::string& missionId,
                                                                                  bool collectAllMissions,
                                                                                  SuccessCallback success,
                                                                                  FailureCallback failure);
    RewardsOutput CollectQuestPrizes(const std::string& questId, std::int32_t prizeIndex, bool collectAllPrizes,
                                     SuccessCallback success, FailureCallback failure);

    // For what only the game can witness: that it was shared, that an account was linked.
    engine::Task<Result<>> NotifyQuestStepFromClient(std::string stepId, std::int64_t amount);
    engine::Task<Result<>> NotifyQuestStepsFromClient(std::vector<Quest::Step> steps);
};

}  // namespace metagame
