#pragma once

#include <string>

namespace server {

class RouteContext;

// Bad luck comes to an end: after so many heroes of a summon without an elite one (its EliteAfter), the next is elite.
bool IsEliteDue(RouteContext& context, const std::string& summonType);
void CountForPity(RouteContext& context, const std::string& summonType, bool isElite);

}  // namespace server
