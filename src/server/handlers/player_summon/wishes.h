#pragma once

#include <string>

namespace server {

class RouteContext;

// The hero that the player hopes for in a summon; empty when there is none to choose.
std::string GetWishedHero(RouteContext& context, const std::string& summonType);

}  // namespace server
