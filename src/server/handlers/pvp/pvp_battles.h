#pragma once

#include <cstdint>

#include "battle/simulation/data/match_type.h"

namespace server {

class RouteContext;

// Battles against other players cost a free ticket, or else one that was bought. The legends' row of battles costs one.
// From then on they count as lost, until their report says otherwise.
void BeginPvPMatch(RouteContext& context, battle::MatchType matchType, std::int32_t matchIndex);
// Both players find a lost battle in their records that was never reported. A report may still come, and replace it.
void RecordUnreported(RouteContext& context, battle::MatchType matchType);

}  // namespace server
