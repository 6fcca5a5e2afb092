#pragma once

#include <string_view>
#include <vector>

#include "metagame/progression/events/player_event.h"

namespace server {

class RouteContext;

// Opens the live events that are due for the player.
void OpenDueEvents(RouteContext& context);
std::vector<metagame::PlayerEvent> GetPlayerEvents(RouteContext& context);
// Whether a running event says so, such as "double_bounty_rewards".
bool IsEventFlagActive(RouteContext& context, std::string_view flag);

}  // namespace server
