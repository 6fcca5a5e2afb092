#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace protos {
class DataLeaderboard;
class DataLeaderboardPlayer;
}  // namespace protos

namespace metagame {

// A place on a leaderboard.
struct LeaderboardPlayer {
    LeaderboardPlayer() = default;
    explicit LeaderboardPlayer(const protos::DataLeaderboardPlayer& message);

    bool HasPosition() const { return Position > 0; }
    // A number, or the key of the text for those who have none.
    std::string GetPositionText() const { return HasPosition() ? std::to_string(Position) : "not_ranked"; }

    std::string PlayerId;
    std::string Username;
    std::string LeaderboardKey;
    std::uint64_t ClubBadgeMask = 0;
    std::int64_t Position = 0;  // from 1
    std::int64_t Score = 0;
    std::int32_t Power = 0;  // of the player's teams; only where players fight each other
};

// The best players in something, the best first.
struct Leaderboard {
    Leaderboard() = default;
    explicit Leaderboard(const protos::DataLeaderboard& message);

    std::string LeaderboardKey;
    std::vector<LeaderboardPlayer> Players;
    LeaderboardPlayer CurrentPlayer;  // the one who looks at it
};

}  // namespace metagame
