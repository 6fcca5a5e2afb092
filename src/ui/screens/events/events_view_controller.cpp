/*
 * Lists the live events that have screens of their own and opens those screens. Presenting and
 * each change of the player events rebuild the list from the cache; every row then gets two
 * buttons, one for the road and one for the exchange. Both end in Open, which creates the screen,
 * gives it the event's id and presents it.
 */
#include "engine/ui/list_view.h"
#include "foundation/time/safe_clock.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "ui/components/display/state_view.h"
#include "ui/framework/screen.h"
#include "ui/screens/events/event_button_big.h"
#include "ui/screens/events/screens.h"
#include "ui/screens/hub/hub_roles.h"
#include "ui/screens/store/screens.h"

namespace ui {

class EventsView final : public CanvasView {
public:
    Ref<ListView> scroller;
    Ref<StateView> noEvents;
};

// The live events that are large enough for screens of their own.
class EventsViewController final : public ViewControllerOf<EventsView> {
public:
    EventsViewController(EventsView& view, UIContext& context) : ViewControllerOf(view, context) {
        AddCacheObserverCallback(Provider().PlayerEventsCache(), &EventsViewController::UpdateView);
    }

private:
    void PresentImplementation() override { UpdateView(); }

    void UpdateView() {
        events_ = Provider().PlayerEventsCache().GetAvailableEvents(Provider().SafeClock().Now(), false);
        std::erase_if(events_,
                      [](const auto& event) { return !metagame::PlayerEvents::AppearsOnEventView(event.Kind()); });
        view_->noEvents->ShowIfEmpty(events_.empty());
        // Rows read events_ by index, so it must be filtered before the list is shown with its
        // size.
        const auto fill = [this](EventButtonBig& cell, int index) {
            ShowKingsRoad(cell, events_[static_cast<std::size_t>(index)]);
        };
        view_->scroller->Show<EventButtonBig>(events_.size(), Guard(fill));
    }

    void ShowKingsRoad(EventButtonBig& cell, const metagame::PlayerEvent& event) {
        // The id is copied into the function, because events_ may have been replaced by the time
        // the button is pressed.
        const auto road = [this, id = event.Id] {
            return Open(CreateEventKingsRoadViewController(Factory(), DismissCancellationToken()), id);
        };
        const auto exchange = [this, id = event.Id] {
            return Open(CreateEventKingsRoadHailToTheKingViewController(Factory(), DismissCancellationToken()), id);
        };
        cell.Setup(event, Provider().SafeClock(),
                   {{{metagame::BadgeType::KingsRoadView, Guard(road)},
                     {metagame::BadgeType::KingsRoadHailToTheKingView, Guard(exchange)}}});
    }

    Task<> Open(ScreenTask<> making, std::string eventId) {
        // Held until the presenting is done, so a second tap in the meantime opens nothing.
        const auto busy = BeBusy();
        if (!busy) co_return;
        const ScreenPtr<> screen = co_await making;
        // The id has to be there before presenting, as the screen looks its event up by it. Any
        // screen opened this way must be an IPlayerEventScreen.
        screen.As<IPlayerEventScreen>()->Setup(eventId);
        co_await PresentStackFullScreen(screen);
    }

    // Copies of the cache's events, so the references passed to the rows stay good until the next
    // UpdateView.
    std::vector<metagame::PlayerEvent> events_;
};

ELEMENT(EventsView, CanvasView, scroller, noEvents)
SCREEN(EventsViewController, "EventsView")

}  // namespace ui
