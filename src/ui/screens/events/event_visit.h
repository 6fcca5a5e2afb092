#pragma once

#include "ui/framework/forward.h"

namespace metagame {
struct PlayerEvent;
}

namespace ui {

// The player has opened the event's screen: its dots go out, and it doesn't introduce itself again.
void MarkEventVisited(metagame::MetagameProvider& provider, const metagame::PlayerEvent& event);

}  // namespace ui
