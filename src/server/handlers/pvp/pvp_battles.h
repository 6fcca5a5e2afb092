#pragma once

#include <cstdint>

#include "battle/simulation/data/match_type.h"

namespace server {

class RouteContext;

// Battles against other players cost a free ticket, or else one that was bought. The legends' row of battles costs one.
void PayForPvPMatch(RouteContext& context, battle::MatchType matchType, std::int32_t matchIndex);

}  // namespace server
