#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace server {

class RouteContext;

// Clubs that belong to nobody, but have accounts like all others: to fight them, befriend them, look at their teams and
// so on. They are none of the server's players.
bool IsHouseClub(std::string_view playerId);
// In the content's order.
std::vector<std::string> GetHouseClubIds(const RouteContext& context);

}  // namespace server
