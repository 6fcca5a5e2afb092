#pragma once

#include <vector>

#include "services/notifications/game_notification.h"

namespace metagame {
class MetagameProvider;
}

namespace services::EventNotification {

// Adds the notices of live events: of the start of any that is planned, and of the end of the player's own.
void CreateNotifications(const metagame::MetagameProvider& provider, std::vector<GameNotification>& notices);

}  // namespace services::EventNotification
