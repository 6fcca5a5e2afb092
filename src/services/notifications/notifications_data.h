#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "services/notifications/game_notification.h"

namespace services {

// "QelNotifications" of the remote configuration takes its place.
struct NotificationsConfig {
    bool Enable = true, PushEnable = true, LocalEnable = true, RetentionEnable = true;
    // One of these, by chance, comes after each of so many days without the game.
    std::vector<GameNotification> RetentionNotifications{};
    std::vector<std::int32_t> RetentionDays = {1, 2, 3, 4, 5, 6, 7, 8};
    std::int32_t MinSdkVersion = 0;
    FIELDS(Enable, PushEnable, LocalEnable, RetentionEnable, RetentionNotifications, RetentionDays, MinSdkVersion)
};

// assets/data/NotificationsData.json
struct NotificationsData {
    static NotificationsData Load();

    NotificationsConfig Config{};
    std::string ProjectId{}, GoogleCloudManagerAppId{};
    // Nothing in the game reads these, and a package is no place for secrets: they ship empty.
    std::string PushAuthUser{}, PushAuthPass{};
    bool disableAutomaticStartup = false;
    FIELDS(Config, ProjectId, GoogleCloudManagerAppId, PushAuthUser, PushAuthPass, disableAutomaticStartup)
};

}  // namespace services
