#pragma once

#include <vector>

#include "services/notifications/game_notification.h"

namespace metagame {
class MetagameProvider;
}

namespace services::NotificationsWrapper {

// Whose game the notices tell of. Null when that goes.
void InjectDeps(const metagame::MetagameProvider* provider);
// After the log-in: from now on leaving the game schedules its notices.
void ScheduleAndAskPermission();
// At a restart. What the device has already stays there.
void RescheduleNotifications();
// All that the game has to remind the player of, as things stand now; moments that have passed are among them.
std::vector<GameNotification> GetLocalNotifications();

}  // namespace services::NotificationsWrapper
