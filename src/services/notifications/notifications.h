#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "base/ordered_map.h"
#include "engine/core/event.h"
#include "services/notifications/game_notification.h"

namespace services {

// "QelNotifications" of the remote configuration.
struct NotificationsConfig {
    bool Enable = true, LocalEnable = true, RetentionEnable = true;
    // One of these, by chance, comes after each of so many days without the game.
    std::vector<GameNotification> RetentionNotifications;
    std::vector<std::int32_t> RetentionDays = {1, 2, 3, 4, 5, 6, 7, 8};
    std::int32_t MinSdkVersion = 0;
    FIELDS(Enable, LocalEnable, RetentionEnable, RetentionNotifications, RetentionDays, MinSdkVersion)
};

// Hands notices to the device when the player leaves, and takes them back on their return: what is pending always tells
// of the game as it was left.
class Notifications {
public:
    using Scheduler = std::function<std::vector<GameNotification>()>;

    Notifications();

    static void AskForPermission();
    // A name that is there already keeps its place.
    void RegisterLocalScheduler(const std::string& name, Scheduler scheduler) {
        schedulers_[name] = std::move(scheduler);
    }
    void ClearRegisterLocalSchedulers() { schedulers_.Clear(); }

    // Pauses and the app's end call this by themselves.
    void HandleApplicationStateChange(bool isLeaving) const;

private:
    base::OrderedMap<std::string, Scheduler> schedulers_;
    engine::Subscription paused_, quitting_;
};

}  // namespace services
