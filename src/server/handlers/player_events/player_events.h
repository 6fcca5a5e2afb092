#pragma once

#include <string_view>
#include <vector>

#include "metagame/progression/events/player_event.h"

namespace protos {
class DataPlayerEvent;
}

namespace server {

class RouteContext;

// Opens the live events that are due for the player. Most come again and again, each time under the same key.
void OpenDueEvents(RouteContext& context);
// Null unless it runs.
const protos::DataPlayerEvent* FindPlayerEvent(RouteContext& context, std::string_view key);
std::vector<metagame::PlayerEvent> GetPlayerEvents(RouteContext& context);
// Whether a running event says so, such as "double_bounty_rewards".
bool IsEventFlagActive(RouteContext& context, std::string_view flag);

}  // namespace server
