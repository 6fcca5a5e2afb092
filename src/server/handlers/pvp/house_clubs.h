#pragma once

#include <string>
#include <vector>

namespace server {

class RouteContext;

// Clubs that belong to nobody, but have accounts like all others: to fight them, look at their teams and so on. They
// are none of the server's players.
std::vector<std::string> GetHouseClubIds(const RouteContext& context);
// As the content describes them now.
void UpdateHouseClubs(RouteContext& context);

}  // namespace server
