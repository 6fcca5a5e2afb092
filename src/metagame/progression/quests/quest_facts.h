#pragma once

#include <cstdint>

namespace metagame {

class MetagameProvider;
struct MetagameFeatureFlagConfig;
struct MetagamePlayerLevelConfig;
struct MetagameStagesConfig;
struct MetagameVIPConfig;

// All that quests look at beyond themselves. The game fills it from its caches, the server from its accounts.
struct QuestFacts {
    static QuestFacts Of(const MetagameProvider& provider);

    const MetagameStagesConfig& Stages;
    const MetagameFeatureFlagConfig& FeatureFlags;
    const MetagameVIPConfig& VIP;
    const MetagamePlayerLevelConfig& PlayerLevels;
    std::int64_t Now = 0;
    std::int64_t Latest = 0;  // the present, when Now is an earlier moment
    std::int32_t CampaignStageId = 0;
    std::int32_t WorldTowerStageId = 0;
    std::int32_t LowestFactionTowerFloor = 0;  // 0 without any tower
    std::int64_t Exp = 0;
    std::int64_t VIPExp = 0;
};

}  // namespace metagame
