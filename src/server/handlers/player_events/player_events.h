#pragma once

#include <cstdint>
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
// Those of an earlier moment: what has ended since is among them, for what was collected in time and is heard of late.
std::vector<metagame::PlayerEvent> GetPlayerEvents(RouteContext& context, std::int64_t at);
// Whether an event that runs at that moment says so, such as "double_bounty_rewards".
bool IsEventFlagActive(RouteContext& context, std::string_view flag, std::int64_t moment);

}  // namespace server
