#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "protocol/data_leaderboard.pb.h"

namespace server {

class RouteContext;

// Players in the order of their scores, the best first.
class Ranking {
public:
    struct Entry {
        std::string PlayerId;
        std::int64_t Score = 0;
    };
    explicit Ranking(std::vector<Entry> entries);

    const std::vector<Entry>& Entries() const { return entries_; }
    // From 1; 0 for those who have no place.
    std::int64_t GetPosition(std::string_view playerId) const;

private:
    std::vector<Entry> entries_;
};

// A player as leaderboards show them.
protos::DataLeaderboardPlayer ShowRank(RouteContext& context, std::string_view leaderboardKey,
                                       const Ranking::Entry& entry, std::int64_t position);

}  // namespace server
