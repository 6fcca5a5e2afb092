#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/ordered_map.h"
#include "engine/core/event.h"
#include "services/notifications/notification_plugin.h"
#include "services/notifications/notifications_data.h"

namespace services {

// Hands notices to the device when the player leaves, and takes them back on their return: what is pending always tells
// of the game as it was left. It also registers the player for pushes.
class Notifications {
public:
    using Scheduler = std::function<std::vector<GameNotification>()>;
    struct UserData {
        std::string userId;
        std::vector<std::string> optOuts;
    };

    // Starts with the next frame, unless the data say otherwise. One that is disabled now never does.
    explicit Notifications(NotificationsData data = NotificationsData::Load(),
                           std::unique_ptr<INotificationPlugin> plugin = MakeDeviceNotificationPlugin());
    ~Notifications();
    // The one made last; there is one as long as the game runs.
    static Notifications& Current() { return *current_; }

    bool IsEnabled() const;
    void StartManually();
    void AskForPermission();
    // A name that is there already keeps its place.
    void RegisterLocalScheduler(const std::string& name, Scheduler scheduler);
    void ClearRegisterLocalSchedulers();
    // In place of the configured retention notices.
    void RegisterCustomRetentationMessages(Scheduler messages);

    void UpdatePlayerId();
    void SetUserPushData(const UserData& data);
    void SetPushOptOuts(const std::vector<std::string>& optOuts);
    void SendRemoteNotificationToUser(const std::string& receiverId, const std::string& message);

    // Schedules for the last time: what the schedulers read may go afterwards.
    void OnApplicationQuit();

private:
    NotificationsConfig Config() const;
    void HandleApplicationStateChange(bool scheduleNotifications);
    void ScheduleNotifications();
    void ScheduleRetationNotifications();
    void ScheduleLocalNotification(const GameNotification& notice);

    static inline Notifications* current_ = nullptr;
    Notifications* const outer_;
    const NotificationsData data_;
    const std::unique_ptr<INotificationPlugin> plugin_;
    base::OrderedMap<std::string, Scheduler> schedulers_;
    Scheduler customRetentationMessages_;
    bool isAwake_ = false, didStartup_ = false;
    engine::Subscription playerId_, firstFrame_, paused_, quitting_;
};

}  // namespace services
