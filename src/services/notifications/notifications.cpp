/*
 * Keeps the device's pending notices in step with whether the player is in the game. The
 * constructor subscribes to pause, quit and player changes, and the first frame or a call to
 * StartManually begins the work. From then on each pause or return clears everything pending and
 * builds it anew: both schedule the retention notices, but only leaving the game runs the
 * registered schedulers. isAwake_ says that the plugin was set up, didStartup_ that scheduling may
 * take place.
 */
#include "services/notifications/notifications.h"

#include <algorithm>
#include <chrono>
#include <limits>
#include <nlohmann/json.hpp>
#include <utility>

#include "analytics/pipeline/player_profile.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "services/network/app_date_time.h"
#include "services/remote/remote_config.h"

namespace services {
namespace {

using analytics::PlayerProfile;

// The data name pictures without the prefix of the packaged files: "gift" stands for
// "notification_gift".
std::string PackagedPicture(const std::string& name) {
    return "notification_" + name;
}

std::int32_t DelayUntil(const foundation::DateTime& moment) {
    const auto seconds = std::chrono::duration_cast<std::chrono::seconds>(moment - AppDateTime::UtcNow()).count();
    // Clamped while still 64 bits wide, so a far date can't overflow the cast. A moment that has
    // passed gives 0, and 90.9 seconds give 90.
    return static_cast<std::int32_t>(std::clamp<std::int64_t>(seconds, 0, std::numeric_limits<std::int32_t>::max()));
}

std::string AndroidCustomNotification(const GameNotification& notice, std::int32_t delay) {
    // DeviceNotificationPlugin reads "tag", "title", "description" and "delayInSeconds" back out
    // of this text, so those keys must change in both places together.
    return nlohmann::ordered_json{{"backgroundImage", PackagedPicture(notice.BackgroundImage)},
                                  {"backgroundIcon", PackagedPicture(notice.BackgroundIcon)},
                                  {"notificationIcon", PackagedPicture(notice.NotificationIcon)},
                                  {"title", notice.Title},
                                  {"titleColor", notice.TitleColor},
                                  {"description", notice.Message},
                                  {"descriptionColor", notice.DescriptionColor},
                                  {"tag", notice.AnalyticsId},
                                  {"delayInSeconds", delay}}
        .dump();
}

}  // namespace

NotificationsData NotificationsData::Load() {
    NotificationsData data;
    // Without the file the defaults of the structs stand.
    if (const auto text =
            engine::ReadFile(engine::Device::Current().Folders().package + "/data/NotificationsData.json"))
        base::FillFromJson(data, *text);
    return data;
}

// The new object becomes the current one and remembers the one before, which the destructor puts
// back. Objects must therefore be destroyed in the reverse order of their making. A disabled one
// is still current, but it has no subscriptions and never wakes.
Notifications::Notifications(NotificationsData data, std::unique_ptr<INotificationPlugin> plugin)
    : outer_(std::exchange(current_, this)), data_(std::move(data)), plugin_(std::move(plugin)) {
    if (!IsEnabled()) return;
    isAwake_ = true;
    engine::Platform& platform = engine::Device::Current().Platform();
    playerId_ = PlayerProfile::PlayerIdChanged().Subscribe([this] { UpdatePlayerId(); });
    paused_ = platform.Paused.Subscribe([this](bool paused) { HandleApplicationStateChange(paused); });
    quitting_ = platform.Quitting.Subscribe([this] { OnApplicationQuit(); });
    if (!data_.disableAutomaticStartup)
        firstFrame_ = engine::FrameLoop::Current().On(engine::Phase::Update).Subscribe([this] { StartManually(); });

    plugin_->Init(data_.ProjectId, data_.GoogleCloudManagerAppId);
    plugin_->EnablePush("user-id", {});
    // Registers the profile's id if it is known by now; otherwise the subscription to
    // PlayerIdChanged does so later.
    UpdatePlayerId();
}

Notifications::~Notifications() {
    current_ = outer_;
}

NotificationsConfig Notifications::Config() const {
    // Asked anew at each call, with the packaged values as the fallback, so a switch may change
    // while the game runs.
    return RemoteConfig::Get("QelNotifications", data_.Config);
}

bool Notifications::IsEnabled() const {
    const NotificationsConfig config = Config();
    return config.Enable && engine::Device::Current().Info().apiLevel >= config.MinSdkVersion;
}

void Notifications::StartManually() {
    // Ends the frame subscription, so the start happens once and a start by hand also cancels the
    // automatic one.
    firstFrame_.Reset();
    if (!isAwake_ || !IsEnabled()) return;
    didStartup_ = true;
    // The start counts as a return to the game: notices from the last run are cleared, and the
    // retention days count from now.
    HandleApplicationStateChange(false);
}

void Notifications::AskForPermission() {
    if (!plugin_->HasPermission()) plugin_->RequestPermission();
}

void Notifications::RegisterLocalScheduler(const std::string& name, Scheduler scheduler) {
    // A scheduler offered while notifications are disabled is dropped, not kept for later. The
    // same name replaces the earlier function.
    if (IsEnabled()) schedulers_[name] = std::move(scheduler);
}

void Notifications::ClearRegisterLocalSchedulers() {
    if (IsEnabled()) schedulers_.Clear();
}

void Notifications::RegisterCustomRetentationMessages(Scheduler messages) {
    // Passing an empty function brings the configured messages back.
    if (IsEnabled()) customRetentationMessages_ = std::move(messages);
}

void Notifications::UpdatePlayerId() {
    const std::string playerId = PlayerProfile::PlayerId();
    // Registers with an empty opt-out list, which replaces the one before, so SetPushOptOuts has
    // to follow a change of player.
    if (Config().PushEnable && !playerId.empty()) SetUserPushData({playerId, {}});
}

void Notifications::SetUserPushData(const UserData& data) {
    if (isAwake_) plugin_->EnablePush(data.userId, data.optOuts);
}

void Notifications::SetPushOptOuts(const std::vector<std::string>& optOuts) {
    // An empty list changes nothing here, so this call can't take back earlier opt-outs.
    if (!optOuts.empty()) SetUserPushData({PlayerProfile::PlayerId(), optOuts});
}

void Notifications::SendRemoteNotificationToUser(const std::string& receiverId, const std::string& message) {
    if (isAwake_) plugin_->SendPush(receiverId, message, {});
}

void Notifications::OnApplicationQuit() {
    // Must run while didStartup_ is still true, or nothing would be scheduled. Clearing the flag
    // afterwards keeps a later pause event from calling schedulers whose data may be gone.
    HandleApplicationStateChange(true);
    didStartup_ = false;
    firstFrame_.Reset();
}

void Notifications::HandleApplicationStateChange(bool scheduleNotifications) {
    if (!didStartup_) return;
    // Comes before the switches are tested, so that notices already pending disappear even when
    // the configuration has since turned them off. It also prevents doubles when the set is built
    // again.
    plugin_->Clear();
    if (!IsEnabled() || !Config().LocalEnable) return;
    try {
        // If a scheduler throws, the remaining ones and the retention notices are skipped, while
        // those already handed over stay pending.
        if (scheduleNotifications) ScheduleNotifications();
        ScheduleRetationNotifications();
    } catch (const std::exception& error) {
        // A reminder is not worth the game.
        engine::LogError("Notifications could not be scheduled: {}", error.what());
    }
}

void Notifications::ScheduleNotifications() {
    for (const auto& [name, scheduler] : schedulers_) {
        // Past moments are left out here because DelayUntil would turn them into a delay of 0 and
        // they would show at once.
        for (const GameNotification& notice : scheduler())
            if (notice.FireUtcDate > AppDateTime::UtcNow()) ScheduleLocalNotification(notice);
    }
}

void Notifications::ScheduleRetationNotifications() {
    const NotificationsConfig config = Config();
    if (!config.RetentionEnable) return;
    // A custom function wins even if it returns nothing, and then there are no retention notices.
    // The check for an empty list also keeps the draw below from having no candidate.
    const auto candidates = customRetentationMessages_ ? customRetentationMessages_() : config.RetentionNotifications;
    if (candidates.empty()) return;
    for (const std::int32_t days : config.RetentionDays) {
        // Drawn separately for each day, so the same message may come up more than once.
        const std::int32_t drawn = engine::Chance().Whole(0, static_cast<std::int32_t>(candidates.size()));
        // A copy, since the id and the date are filled in for each day: 3 gives "retention3", due
        // 72 hours from now.
        GameNotification notice = candidates[static_cast<std::size_t>(drawn)];
        notice.AnalyticsId = "retention" + std::to_string(days);
        notice.FireUtcDate = AppDateTime::UtcNow() + std::chrono::days(days);
        ScheduleLocalNotification(notice);
    }
}

void Notifications::ScheduleLocalNotification(const GameNotification& notice) {
    const INotificationPlugin::Notice plain{notice.AnalyticsId, notice.Title, notice.Message,
                                            DelayUntil(notice.FireUtcDate)};
    // The first look that applies wins: web picture, packaged picture, custom style, plain. The
    // two icons alone don't lead to the custom style; it takes a background image or one of the
    // colours.
    if (!notice.PictureUrl.empty()) {
        plugin_->DisplayLaterWithUrlPicture(plain, {notice.PictureUrl, notice.PictureTitle, notice.PictureText});
    } else if (!notice.PictureName.empty()) {
        plugin_->DisplayLaterWithLocalPicture(
            plain, {PackagedPicture(notice.PictureName), notice.PictureTitle, notice.PictureText});
    } else if (!notice.BackgroundImage.empty() || !notice.TitleColor.empty() || !notice.DescriptionColor.empty()) {
        plugin_->DisplayLaterWithCustomNotification(AndroidCustomNotification(notice, plain.DelaySeconds));
    } else {
        plugin_->DisplayLater(plain);
    }
}

}  // namespace services
