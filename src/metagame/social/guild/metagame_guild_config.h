#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/record.h"
#include "metagame/economy/currencies/cost_config.h"

namespace metagame {

// The rules of guilds.
struct MetagameGuildConfig {
    struct ActivityPointsConfig {
        std::int32_t DailyCap = 0;
        std::int32_t DaysTracked = 0;
        FIELDS(DailyCap, DaysTracked)
    };

    // Levels begin with 1. A level beyond the tables counts as the nearest one that they have.
    std::int32_t GetLevel(std::uint64_t exp) const;
    std::uint64_t GetNextLevelExp(std::int32_t level) const;
    bool IsOnMaxLevel(std::int32_t level) const;
    std::int32_t GetMaxMembers(std::int32_t level) const;
    std::int32_t GetMaxDeputies(std::int32_t level) const;
    std::int64_t GetMaxActivityPoints(std::int32_t level) const;

    ActivityPointsConfig ActivityPoints;
    // By guild level, beginning with level 1.
    std::vector<std::int32_t> MaxMembersPerLevel;
    std::vector<std::int32_t> MaxDeputiesPerLevel;
    std::vector<std::int32_t> MaxExemplarsPerLevel;
    std::vector<std::int64_t> MaxActivityPointsPerLevel;
    std::vector<std::int32_t> AllowedClubLevels;  // the first is the club level at which guilds open
    std::vector<std::uint64_t> ExpToLevelUp;      // the experience at which each level ends
    CostConfig CreationCost;
    std::int64_t OwnershipTransferTime = 0;  // seconds that a new owner may have been away
    std::int64_t TimeToRejoin = 0;           // seconds to wait after leaving a guild
    std::int32_t DescriptionCharactersLimit = 0;
    std::int32_t MailTitleCharactersLimit = 0;
    std::int32_t MailMessageCharactersLimit = 0;
    std::vector<std::string> Languages;
    FIELDS(ActivityPoints, MaxMembersPerLevel, MaxDeputiesPerLevel, MaxExemplarsPerLevel, MaxActivityPointsPerLevel,
           AllowedClubLevels, ExpToLevelUp, CreationCost, OwnershipTransferTime, TimeToRejoin,
           DescriptionCharactersLimit, MailTitleCharactersLimit, MailMessageCharactersLimit, Languages)
};

}  // namespace metagame
