#include "services/notifications/notifications.h"

#include <chrono>
#include <nlohmann/json.hpp>

#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/device/device.h"
#include "services/network/app_date_time.h"
#include "services/remote/remote_config.h"

namespace services {
namespace {

std::string StyleOf(const GameNotification& notice, std::int64_t delay) {
    using Json = nlohmann::ordered_json;
    const std::string packaged = "notification_";
    if (!notice.PictureUrl.empty() || !notice.PictureName.empty()) {
        Json picture{{"pictureTitle", notice.PictureTitle}, {"pictureText", notice.PictureText}};
        if (notice.PictureUrl.empty())
            picture["pictureName"] = packaged + notice.PictureName;
        else
            picture["pictureUrl"] = notice.PictureUrl;
        return picture.dump();
    }
    if (notice.BackgroundImage.empty() && notice.TitleColor.empty() && notice.DescriptionColor.empty()) return {};
    return Json{{"backgroundImage", packaged + notice.BackgroundImage},
                {"backgroundIcon", packaged + notice.BackgroundIcon},
                {"notificationIcon", packaged + notice.NotificationIcon},
                {"title", notice.Title},
                {"titleColor", notice.TitleColor},
                {"description", notice.Message},
                {"descriptionColor", notice.DescriptionColor},
                {"tag", notice.AnalyticsId},
                {"delayInSeconds", delay}}
        .dump();
}

void ScheduleLocalNotification(const GameNotification& notice, const foundation::DateTime& now) {
    if (notice.FireUtcDate <= now) return;
    const std::int64_t delay = std::chrono::duration_cast<std::chrono::seconds>(notice.FireUtcDate - now).count();
    engine::Device::Current().Platform().Schedule(
        {notice.AnalyticsId, notice.Title, notice.Message, delay, StyleOf(notice, delay)});
}

void ScheduleRetentionNotifications(const NotificationsConfig& config, const foundation::DateTime& now) {
    const auto count = static_cast<std::int32_t>(config.RetentionNotifications.size());
    if (!config.RetentionEnable || count == 0) return;
    for (const std::int32_t days : config.RetentionDays) {
        auto notice = config.RetentionNotifications[static_cast<std::size_t>(engine::Chance().Whole(0, count))];
        notice.AnalyticsId = "retention" + std::to_string(days);
        notice.FireUtcDate = now + std::chrono::days(days);
        ScheduleLocalNotification(notice, now);
    }
}

}  // namespace

Notifications::Notifications() {
    engine::Platform& platform = engine::Device::Current().Platform();
    paused_ = platform.Paused.Subscribe([this](bool paused) { HandleApplicationStateChange(paused); });
    quitting_ = platform.Quitting.Subscribe([this] { HandleApplicationStateChange(true); });
    HandleApplicationStateChange(false);
}

void Notifications::AskForPermission() {
    engine::Platform& platform = engine::Device::Current().Platform();
    if (!platform.HasNotificationPermission()) platform.RequestNotificationPermission();
}

void Notifications::HandleApplicationStateChange(bool isLeaving) const {
    engine::Device& device = engine::Device::Current();
    device.Platform().CancelNotifications();
    try {
        const auto config = RemoteConfig::Get<NotificationsConfig>("QelNotifications");
        if (!config.Enable || !config.LocalEnable || device.Info().apiLevel < config.MinSdkVersion) return;
        const foundation::DateTime now = AppDateTime::UtcNow();
        if (isLeaving) {
            for (const auto& [name, scheduler] : schedulers_)
                for (const GameNotification& notice : scheduler()) ScheduleLocalNotification(notice, now);
        }
        ScheduleRetentionNotifications(config, now);
    } catch (const std::exception& error) {
        // A reminder is not worth the game.
        engine::LogError("Notifications could not be scheduled: {}", error.what());
    }
}

}  // namespace services
