#pragma once

#include <cstdint>
#include <string>

namespace server {

class RouteContext;

// The player's quests also earn activity points for their guild, up to so many a day. The guild grows by them, and its
// leaders spend them on bosses. Each call that earns some tells all members: add up what one request brings.
void EarnGuildActivity(RouteContext& context, std::int32_t points);
// What a member has earned for the guild in the last days.
std::int32_t GetActivityPoints(RouteContext& context, const std::string& playerId);

}  // namespace server
