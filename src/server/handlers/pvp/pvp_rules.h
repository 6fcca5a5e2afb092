#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "battle/simulation/data/match_type.h"
#include "metagame/progression/stages/metagame_stages_config.h"

namespace server {

class RouteContext;

// How players fight each other: content/server/pvp.json.
struct PvPRules {
    struct PlaceRewards {
        std::int64_t LastPosition = 0;  // down to this place, from that of the entry before; 0: all others
        std::vector<metagame::Reward> Rewards;
        FIELDS(LastPosition, Rewards)
    };
    struct Mode {
        std::int32_t DailyTickets = 0;  // free ones
        std::vector<metagame::Reward> WinRewards;
        std::vector<PlaceRewards> DailyRewards;
        std::vector<PlaceRewards> SeasonRewards;
        FIELDS(DailyTickets, WinRewards, DailyRewards, SeasonRewards)

        // After this one, all places earn the same.
        std::int64_t LastOwnPosition() const;
    };

    static const PvPRules& Get(const RouteContext& context);
    const Mode& GetMode(battle::MatchType matchType) const {
        return matchType == battle::MatchType::PvpArena ? Arena : Legends;
    }
    static const std::vector<metagame::Reward>& GetRewards(const std::vector<PlaceRewards>& places,
                                                           std::int64_t position);

    std::int64_t SeasonDays = 7;
    std::int64_t FreezeHours = 1;  // before the end of a season, in which no battle begins
    std::int64_t FirstScore = 0;
    Mode Arena;
    Mode Legends;
    metagame::MetagameStagesConfig::StageConfig Battle;  // with what enemies; the team that defends says how strong
    FIELDS(SeasonDays, FreezeHours, FirstScore, Arena, Legends, Battle)
};

}  // namespace server
