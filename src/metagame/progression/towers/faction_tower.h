#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "metagame/progression/stages/metagame_stages_config.h"

namespace protos {
class DataFactionTower;
}

namespace metagame {

// How far the player has climbed in the tower of a faction.
struct FactionTower {
    FactionTower() = default;
    FactionTower(std::string factionName, std::int32_t stageId, std::int32_t remainingChallenges)
        : FactionName(std::move(factionName)), StageId(stageId), RemainingChallenges(remainingChallenges) {}
    explicit FactionTower(const protos::DataFactionTower& message);

    // What a floor pays; some rewards are of the tower's own faction.
    std::vector<Reward> GetMatchRewards(const MetagameStagesConfig::StageConfig* floor) const;

    std::string FactionName;
    std::int32_t StageId = 1;  // the floor to play next
    std::int32_t RemainingChallenges = 0;
};

}  // namespace metagame
