/*
 * Records a visit to an event's screen in two places, the notification badges and the player's
 * local storage.
 */
#include "ui/screens/events/event_visit.h"

#include "foundation/storage/local_persistence_player.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/progression/events/player_event.h"

namespace ui {

void MarkEventVisited(metagame::MetagameProvider& provider, const metagame::PlayerEvent& event) {
    // The badge goes by the event's key, the seen mark below by its id.
    provider.NotificationBadgeCache().Custom().MarkOpenedEventView(event.Key);
    provider.LocalPersistence().MarkEventSeen(event.Id, provider.SafeClock().GetDateTime());
}

}  // namespace ui
