#pragma once

#include <cstdint>
#include <string_view>

namespace protos {
class AuthenticatePayload;
}

namespace server {

// How far a player has come in what a leaderboard counts: the stage of the campaign, or the floor of a tower. Refuses
// leaderboards that don't exist.
std::int32_t GetProgressScore(const protos::AuthenticatePayload& state, std::string_view leaderboardKey);

}  // namespace server
