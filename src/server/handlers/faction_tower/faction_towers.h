#pragma once

#include <string>

#include "protocol/data_faction_tower.pb.h"

namespace server {

class RouteContext;

// The player's place in a faction's tower, with the challenges of today.
protos::DataFactionTower& GetFactionTower(RouteContext& context, const std::string& faction);

}  // namespace server
