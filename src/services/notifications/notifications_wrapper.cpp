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
#include "services/notifications/event_notification.h"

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
constexpr std::int64_t ArenaPayTime = 22 * Hour;

GameNotification Notice(const std::string& key, std::int64_t time) {
    return {Localize(key + "_title"), Localize(key), key, FromEpoch(time)};
}

std::int64_t SecondsUntilNearlyFull(const metagame::MetagameProvider& provider) {
    const metagame::MetagameTimerCache& timer = provider.TimerCache();
    const std::int64_t warning = provider.ConfigCache().NotificationConfig().OxiRewardsNearlyFull.TimeBeforeFull;
    return std::max(timer.GetMaxRewardsTime() - warning - timer.GetRewardsTime(), Hour);
}

bool IsLeftUndone(const Quest& daily) {
    return std::ssize(daily.CollectedPrizeIndices) < daily.PrizesCount() && daily.PrizeProgress < AllDailyPoints &&
           std::ranges::count(daily.Missions(), Quest::MissionState::Incomplete, &Quest::Mission::State) > 0;
}

void AddNextGift(const Quest& quest, std::vector<GameNotification>& notices) {
    for (std::size_t i = 1; i < std::min(quest.Missions().size(), DaysOfGifts); ++i) {
        const Quest::Mission& mission = quest.Missions()[i];
        if (mission.State != Quest::MissionState::Locked) continue;
        notices.push_back(Notice("notification_firstdailylogin_day_" + std::to_string(i + 1), UnlockTime(mission)));
        return;
    }
}

}  // namespace

std::vector<GameNotification> GetLocalNotifications(const metagame::MetagameProvider& provider) {
    const std::int64_t now = provider.SafeClock().Now();
    const metagame::MetagameFeatureFlagCache& flags = provider.FeatureFlagCache();
    const metagame::MetagameQuestCache& quests = provider.QuestCache();
    const metagame::QuestPtr daily = quests.GetQuestById(metagame::Quests::Daily);
    std::vector<GameNotification> notices;

    notices.push_back(Notice("notification_oxi_rewards_nearly_full", now + SecondsUntilNearlyFull(provider)));
    if (daily) {
        const bool ofGauntlet = flags.IsGauntletEnabled() && engine::Chance().Whole(0, 2) == 1;
        notices.push_back(
            Notice(ofGauntlet ? "notification_daily_gauntlet" : "notification_daily_quest", daily->UnixEndDate));
    }
    if (const auto weekly = quests.GetQuestById(metagame::Quests::Weekly))
        notices.push_back(Notice("notification_weekly_quest", weekly->UnixEndDate + 2 * Hour));
    for (int i = 0; const int days : ComebackDays) {
        const std::string place = std::to_string(i++);
        notices.push_back({Localize("notification_player_idle_title_" + place), Localize("notification_player_idle"),
                           "notification_player_idle_" + place + "_days",
                           FromEpoch(now + days * foundation::SecondsPerDay)});
    }
    for (int i = 0; const int hours : IdleRewardHours) {
        notices.push_back({Localize("notification_hours_oxi_rewards_title", hours),
                           Localize("notification_hours_oxi_rewards", hours),
                           "notification_hours_oxi_rewards_" + std::to_string(i++),
                           FromEpoch(provider.TimerCache().LastCollect() + hours * Hour)});
    }
    if (const auto gifts = quests.GetQuestById(metagame::Quests::FirstDailyLogin)) AddNextGift(*gifts, notices);
    if (daily && IsLeftUndone(*daily))
        notices.push_back(Notice("notification_quest_nearly_over", daily->UnixEndDate - 2 * Hour));
    if (flags.IsPvPArenaEnabled()) {
        notices.push_back(Notice("notification_daily_pvp_arena_collect_rewards",
                                 provider.SafeClock().SameDayMidnight() + ArenaPayTime));
    }
    EventNotification::CreateNotifications(provider, notices);
    return notices;
}

}  // namespace services::NotificationsWrapper
