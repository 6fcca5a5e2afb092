#pragma once

#include <vector>

#include "services/notifications/game_notification.h"

namespace metagame {
class MetagameProvider;
}

namespace services::NotificationsWrapper {

// All that the game has to remind this player of, as things stand now; moments that have passed are among them.
std::vector<GameNotification> GetLocalNotifications(const metagame::MetagameProvider& provider);

}  // namespace services::NotificationsWrapper
