/*
 * Keeps a label at the time that is left of a player event. Each tick looks the event up afresh,
 * first by id and then by the key it had when last found, and writes either the timer or the
 * finished text.
 */
#include "ui/framework/parts/timer_event_end.h"

#include "foundation/time/safe_clock.h"
#include "foundation/util/text_utils.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/progression/events/metagame_player_events_cache.h"

namespace ui {

TimerEventEndVcComponent::TimerEventEndVcComponent(CanvasView& view, foundation::SmartText& timerText,
                                                   metagame::MetagameProvider& provider, std::string playerEventId)
    : view_(view), timerText_(timerText), provider_(provider) {
    timerText_.SetKey("event_ends_in");
    Setup(std::move(playerEventId));
}

void TimerEventEndVcComponent::Setup(std::string playerEventId) {
    playerEventId_ = std::move(playerEventId);
    // Otherwise a new id that isn't found would fall back to the previous event.
    eventKey_.clear();
    RefreshTimer();
}

void TimerEventEndVcComponent::SetTimerColor(Color color) {
    // The placeholder is replaced by itself in colour, so RefreshTimer() can still fill in the
    // time. The label changes at the next refresh.
    text_ = foundation::Localize("event_ends_in", foundation::TextUtils::ApplyColor("{0}", color));
}

void TimerEventEndVcComponent::PresentImplementation() {
    tick_ = view_.Tick.Subscribe([this] { RefreshTimer(); });
    RefreshTimer();
}

void TimerEventEndVcComponent::RefreshTimer() {
    if (playerEventId_.empty()) return;
    const metagame::MetagamePlayerEventsCache& events = provider_.PlayerEventsCache();
    const metagame::PlayerEvent* event = events.TryGetPlayerEventById(playerEventId_);
    if (event) {
        eventKey_ = event->Key;
    } else {
        event = events.TryGetPlayerEventByKey(eventKey_);
    }
    // No event counts as 0 seconds, and so as finished; 1 second still shows the timer.
    const std::int64_t seconds = event ? event->GetEventEndTimer(provider_.SafeClock().Now()) : 0;
    if (seconds < 1) return timerText_.SetKey("event_finished");
    timerText_.SetKey(text_, foundation::ToTimer(seconds));
}

}  // namespace ui
