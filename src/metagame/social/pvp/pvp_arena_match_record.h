#pragma once

#include <cstdint>
#include <string>

namespace protos {
class DataPvPArenaMatchRecord;
}

namespace metagame {

// A battle against another player, as this player remembers it.
struct PvPArenaMatchRecord {
    explicit PvPArenaMatchRecord(const protos::DataPvPArenaMatchRecord& message);

    std::string PlayerId;
    std::string OpponentId;
    std::string MatchId;
    bool HasWon = false;
    bool HasPlayerStartedMatch = false;  // else the opponent has
    std::int64_t PlayerScoreDelta = 0;
    std::int64_t UnixPlayedAt = 0;
    bool CanPlayAgain = false;
    std::string OpponentUsername;
    std::uint64_t OpponentBadgeMask = 0;
};

}  // namespace metagame
