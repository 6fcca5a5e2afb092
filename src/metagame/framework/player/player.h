#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "base/ordered_map.h"
#include "battle/simulation/data/match_type.h"

namespace protos {
class DataPlayer;
}

namespace metagame {

// The player's own record.
struct Player {
    static Player FromProto(const protos::DataPlayer& data);

    std::string Id;
    std::string Username;  // empty until the player has chosen one
    std::int64_t Exp = 0;
    std::int64_t VIPExp = 0;
    // Stages are those to play next.
    std::int32_t CampaignStageId = 0;
    bool PendingChapter = false;  // the stage begins a chapter that the player has not entered yet
    std::int32_t WorldTowerStageId = 0;
    std::int32_t ShooterStageId = 0;
    bool AutoRetire = false;  // common heroes go as soon as they are summoned
    std::uint64_t ClubBadgeMask = 0;
    std::int32_t TavernTokens = 0;
    std::int32_t ServerNumber = 0;
    std::uint64_t OnboardingStep = 0;  // the finished steps of the tutorial, as Onboarding::Step
    std::map<std::string, std::int64_t, std::less<>> SummonCountByType;
    std::map<std::string, std::int64_t, std::less<>> TenSummonCountByType;
    std::map<battle::MatchType, std::int32_t> NumberOfTriesPerMatchType;  // since the last win
};

}  // namespace metagame
