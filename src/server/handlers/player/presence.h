#pragma once

#include <cstdint>
#include <string>

#include "protocol/enums.pb.h"

namespace server {

class RouteContext;

// When a player was last seen: now, for those who are online.
std::int64_t GetLastOnline(RouteContext& context, const std::string& playerId);
protos::OnlineStatus GetOnlineStatus(RouteContext& context, const std::string& playerId);

}  // namespace server
