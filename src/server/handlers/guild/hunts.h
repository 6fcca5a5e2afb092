#pragma once

#include <cstdint>

namespace protos {
class DataGuildBoss;
}

namespace server {

class Guild;
class RouteContext;

// A guild hunts each boss for a day. When it is over, everybody who took part has a share in the best fight.

// The logged-in player has fought the boss that `tries` counts.
void JoinHunt(RouteContext& context, const Guild& guild, const protos::DataGuildBoss& tries, std::int64_t damage);

}  // namespace server
