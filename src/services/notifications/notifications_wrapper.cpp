/*
 * Builds the local notices that call a player back, from quests, timers and feature flags as they
 * stand at the moment of the call. InjectDeps has to supply the provider first, because the
 * builders use it unchecked and rely on the test in GetLocalNotifications. That function is handed
 * to Notifications as a callback, so registering a scheduler doesn't yet build a list. The
 * builders append to one shared list in the provider's time, and a last pass moves the whole list
 * to the device's clock.
 */
#include "services/notifications/notifications_wrapper.h"

#include <algorithm>
#include <string>

#include "engine/core/random.h"
#include "foundation/localization/localization_extensions.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/progression/events/metagame_notification_config.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/progression/quests/quests.h"
#include "metagame/progression/quests/unlock_time.h"
#include "metagame/progression/timer/metagame_timer_cache.h"
#include "services/network/app_date_time.h"
#include "services/notifications/event_notification.h"
#include "services/notifications/notifications.h"

namespace services::NotificationsWrapper {
namespace {

using foundation::FromEpoch;
using foundation::Localize;
using metagame::Quest;

constexpr std::int64_t Hour = 3600;
constexpr int ComebackDays[] = {3, 5, 7};
constexpr int IdleRewardHours[] = {12, 24, 48};
constexpr std::size_t DaysOfGifts = 7;
constexpr int AllDailyPoints = 100;
// Seconds after midnight: 22 * 3600 = 79200, ten in the evening.
constexpr std::int64_t LastCallOfArena = 22 * Hour;

const metagame::MetagameProvider* provider = nullptr;

using Notices = std::vector<GameNotification>;

// One key yields the body text, the title (with "_title" added) and the notice's own key, so both
// texts must exist under matching names.
GameNotification Notice(const std::string& key, std::int64_t time) {
    return {Localize(key + "_title"), Localize(key), key, FromEpoch(time)};
}

void CreateNotificationOXIRewardsNearlyFull(Notices& notices) {
    if (!provider->FeatureFlagCache().IsTimerRewardsUnlocked()) return;
    const metagame::MetagameTimerCache& timer = provider->TimerCache();
    const std::int64_t warning = provider->ConfigCache().NotificationConfig().OxiRewardsNearlyFull.TimeBeforeFull;
    // All in seconds. With a maximum of 28800, a warning of 1800 and 3600 on the timer, the delay
    // is 23400. With 28000 on the timer the difference is -1000, and an hour is used instead, so
    // the notice never lies in the past or fires at once.
    const std::int64_t delay = std::max(timer.GetMaxRewardsTime() - warning - timer.GetRewardsTime(), Hour);
    notices.push_back(Notice("notification_oxi_rewards_nearly_full", provider->SafeClock().Now() + delay));
}

void CreateNotificationDailyStuff(Notices& notices) {
    const auto daily = provider->QuestCache().GetQuestById(metagame::Quests::Daily);
    if (!daily) return;
    // Drawn anew at each call, so two lists made from the same state may differ in this text. With
    // the gauntlet off, nothing is drawn.
    const bool ofGauntlet = provider->FeatureFlagCache().IsGauntletEnabled() && engine::Chance().Whole(0, 2) == 1;
    notices.push_back(
        Notice(ofGauntlet ? "notification_daily_gauntlet" : "notification_daily_quest", daily->UnixEndDate));
}

void CreateNotificationWeeklyStuff(Notices& notices) {
    if (const auto weekly = provider->QuestCache().GetQuestById(metagame::Quests::Weekly))
        notices.push_back(Notice("notification_weekly_quest", weekly->UnixEndDate + 2 * Hour));
}

void CreateNotificationsPlayerIdle(Notices& notices) {
    for (int i = 0; const int days : ComebackDays) {
        // The place in ComebackDays, not the number of days, goes into the title and the key: 3
        // days gives "notification_player_idle_0_days". Inserting or reordering days therefore
        // shifts which title belongs to which delay.
        const std::string place = std::to_string(i++);
        notices.push_back({Localize("notification_player_idle_title_" + place), Localize("notification_player_idle"),
                           "notification_player_idle_" + place + "_days",
                           FromEpoch(provider->SafeClock().Now() + days * foundation::SecondsPerDay)});
    }
}

void CreateNotificationHoursOXIRewards(Notices& notices) {
    if (!provider->FeatureFlagCache().IsTimerRewardsUnlocked()) return;
    const metagame::MetagameTimerCache& timer = provider->TimerCache();
    for (int i = 0; const int hours : IdleRewardHours) {
        // With a maximum of 86400 seconds, 12 hours (43200) gets the hourly text, while 24 and 48
        // hours get the "full" one, since reaching the maximum exactly counts as full.
        const std::string key = hours * Hour < timer.GetMaxRewardsTime() ? "notification_hours_oxi_rewards"
                                                                         : "notification_oxi_rewards_full";
        // The key is numbered by place, because several notices may share the "full" text and
        // would otherwise share a key too. Time runs from the last collection, not from now.
        notices.push_back({Localize(key + "_title", hours), Localize(key, hours),
                           "notification_hours_oxi_rewards_" + std::to_string(i++),
                           FromEpoch(timer.LastCollect() + hours * Hour)});
    }
}

void TryCreateNotificationQuestFirstDailyLogin(Notices& notices) {
    const auto gifts = provider->QuestCache().GetQuestById(metagame::Quests::FirstDailyLogin);
    // Starts at index 1, so the first day gets no notice, and index 1 is named day 2. Without the
    // quest the test of `gifts` ends the loop before anything is dereferenced.
    for (std::size_t i = 1; gifts && i < std::min(gifts->Missions().size(), DaysOfGifts); ++i) {
        const Quest::Mission& mission = gifts->Missions()[i];
        if (mission.State != Quest::MissionState::Locked) continue;
        notices.push_back(Notice("notification_firstdailylogin_day_" + std::to_string(i + 1), UnlockTime(mission)));
        // Only the first locked gift is announced; later ones wait until it has been unlocked.
        return;
    }
}

void TryCreateNotification2HoursDailyQuest(Notices& notices) {
    const auto daily = provider->QuestCache().GetQuestById(metagame::Quests::Daily);
    // Null is tested first, as the other conditions read the quest. A prize must be left, the
    // points must be below 100 and at least one mission must be incomplete.
    const bool isLeftUndone =
        daily && std::ssize(daily->CollectedPrizeIndices) < daily->PrizesCount() &&
        daily->PrizeProgress < AllDailyPoints &&
        std::ranges::count(daily->Missions(), Quest::MissionState::Incomplete, &Quest::Mission::State) > 0;
    if (isLeftUndone) notices.push_back(Notice("notification_quest_nearly_over", daily->UnixEndDate - 2 * Hour));
}

void TryCreateNotificationDailyPvPArena(Notices& notices) {
    if (!provider->FeatureFlagCache().IsPvPArenaEnabled()) return;
    notices.push_back(Notice("notification_daily_pvp_arena_collect_rewards",
                             provider->SafeClock().SameDayMidnight() + LastCallOfArena));
}

void RegisterGameScheduler() {
    Notifications::Current().RegisterLocalScheduler("game", GetLocalNotifications);
}

}  // namespace

void InjectDeps(const metagame::MetagameProvider* newProvider) {
    // The pointer is kept, not owned: the provider has to live until another one or null is
    // injected.
    provider = newProvider;
}

void ScheduleAndAskPermission() {
    Notifications::Current().AskForPermission();
    RegisterGameScheduler();
}

void RescheduleNotifications() {
    // Tested before the clearing, so without a provider the registered schedulers stay as they
    // were.
    if (!provider) return;
    Notifications::Current().ClearRegisterLocalSchedulers();
    RegisterGameScheduler();
}

std::vector<GameNotification> GetLocalNotifications() {
    Notices notices;
    if (!provider) return notices;
    CreateNotificationOXIRewardsNearlyFull(notices);
    CreateNotificationDailyStuff(notices);
    CreateNotificationWeeklyStuff(notices);
    CreateNotificationsPlayerIdle(notices);
    CreateNotificationHoursOXIRewards(notices);
    TryCreateNotificationQuestFirstDailyLogin(notices);
    TryCreateNotification2HoursDailyQuest(notices);
    TryCreateNotificationDailyPvPArena(notices);
    // Has to come before the shift below, so that event notices are moved along with the rest.
    EventNotification::CreateNotifications(*provider, notices);
    // The server's clock may differ from the one that the device waits by.
    const auto difference = AppDateTime::UtcNow() - provider->SafeClock().GetDateTime();
    // If the device shows 10:05 when the provider's clock says 10:00, the difference is five
    // minutes, and a notice meant for 12:00 is set to 12:05 on the device.
    for (GameNotification& notice : notices) notice.FireUtcDate = notice.FireUtcDate + difference;
    return notices;
}

}  // namespace services::NotificationsWrapper
