/*
 * Turns the times of live events into notices, using the notification rules found by event kind.
 * CreateNotifications goes through the configured events for their starts and then through the
 * player's available events for their ends. Both passes send each moment through the same filter,
 * which drops moments that are over and kinds without rules, and Announce then adds one notice for
 * each lead time. Times are in epoch seconds until a notice is built.
 */
#include "services/notifications/event_notification.h"

#include <fmt/format.h>

#include <map>
#include <string>

#include "foundation/localization/localization_extensions.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/events/metagame_events_config.h"
#include "metagame/progression/events/metagame_notification_config.h"
#include "metagame/progression/events/metagame_player_events_cache.h"

namespace services::EventNotification {
namespace {

using Rules = metagame::MetagameNotificationConfig::NotificationEventItemConfig;

// Describes one kind of moment as data: the member pointers choose which switches and lead times
// of the rules apply, so that Announce needs no branch for each kind.
struct Moment {
    // Goes into the localization key, while InId goes into the analytics id. The two differ only
    // for WillFinish, so neither can stand in for the other.
    const char* InKey;
    const char* InId;
    bool Rules::*HasTitle;
    bool Rules::*HasMessage;
    std::vector<std::int64_t> Rules::*SecondsBefore;  // null: one notice, at the moment itself
};
// clang-format off
constexpr Moment WillStart     {"will_start",       "will_start",       &Rules::WillStartTitle,      &Rules::WillStartMessage,      &Rules::WillStartTimeBefore};
constexpr Moment HasStarted    {"has_started",      "has_started",      &Rules::HasStartedTitle,     &Rules::HasStartedMessage,     nullptr};
constexpr Moment DropWillFinish{"drop_will_finish", "drop_will_finish", &Rules::DropWillFinishTitle, &Rules::DropWillFinishMessage, &Rules::DropWillFinishTimeBefore};
constexpr Moment WillFinish    {"time_will_finish", "will_finish",      &Rules::WillFinishTitle,     &Rules::WillFinishMessage,     &Rules::WillFinishTimeBefore};
// clang-format on

void Announce(const Rules& rules, const Moment& moment, std::int64_t time, std::vector<GameNotification>& notices) {
    const bool hasTitle = rules.*moment.HasTitle, hasMessage = rules.*moment.HasMessage;
    // With both texts switched off there is nothing to show, so no notice is made.
    if (!hasTitle && !hasMessage) return;
    const std::string key = fmt::format("notification_event_{}_{}", moment.InKey, rules.EventKind);
    const std::string id = fmt::format("notification_event_{}_{}", rules.EventKind, moment.InId);
    // Without a list of lead times the single 0 gives one notice at the moment itself; a list that
    // is empty gives none. A lead of 7200 fires two hours earlier, and its id ends in
    // "_in_2_hours". The division drops the rest, so 5400 and 3600 both end in "_in_1_hours".
    for (const std::int64_t before :
         moment.SecondsBefore ? rules.*moment.SecondsBefore : std::vector<std::int64_t>{0}) {
        const std::string left = foundation::ToTimerDaysOrH(before);
        // A notice that has only a message takes the game's name as its title. The date may
        // already be past, since the caller compared only the moment itself with now;
        // Notifications::ScheduleNotifications skips such notices.
        notices.push_back({foundation::Localize(hasTitle ? key + "_title" : "game_name", left),
                           hasMessage ? foundation::Localize(key + "_message", left) : "",
                           moment.SecondsBefore ? fmt::format("{}_in_{}_hours", id, before / 3600) : id,
                           foundation::FromEpoch(time - before)});
    }
}

// Whether the player can take part in such an event by now.
bool IsOpen(std::string_view kind, const metagame::MetagameProvider& provider) {
    // This kind is opened by a feature flag, the others by the player's unlocked events.
    if (kind == metagame::PlayerEvents::Kind::KingsRoad) return provider.FeatureFlagCache().IsEventKingsRoadEnabled();
    return provider.PlayerEventsCache().IsEventUnlocked(kind);
}

}  // namespace

void CreateNotifications(const metagame::MetagameProvider& provider, std::vector<GameNotification>& notices) {
    // If two items name the same kind, the later one counts. The map holds pointers into the
    // configuration and is used only during this call.
    std::map<std::string, const Rules*> rulesOf;
    for (const Rules& rules : provider.ConfigCache().NotificationConfig().Event.Items)
        rulesOf[rules.EventKind] = &rules;
    const std::int64_t now = provider.SafeClock().Now();
    const auto announce = [&](const std::string& kind, const Moment& moment, std::int64_t time) {
        // The check for the kind must come before the lookup, because operator[] would insert a
        // null pointer for an unknown kind.
        if (time > now && rulesOf.contains(kind)) Announce(*rulesOf[kind], moment, time, notices);
    };

    for (const auto& event : provider.ConfigCache().EventsConfig().GetAllEvents()) {
        if (!rulesOf.contains(event.EventKind) || !IsOpen(event.EventKind, provider)) continue;
        // The start depends on when the player was created as well as on now, so it is worked out
        // anew for each call. Once it is reached, neither of the two start notices is added.
        const std::int64_t start = event.GetEventStart(provider.PlayerCache().CreatedAt(), now);
        announce(event.EventKind, WillStart, start);
        announce(event.EventKind, HasStarted, start);
    }
    for (const metagame::PlayerEvent& event : provider.PlayerEventsCache().GetAvailableEvents(now, false)) {
        // Drops and the event itself may end at different times, so each end is tested and
        // announced on its own.
        announce(event.Kind(), DropWillFinish, event.DropEnd);
        announce(event.Kind(), WillFinish, event.EventEnd);
    }
}

}  // namespace services::EventNotification
