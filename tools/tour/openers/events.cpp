/*
 * Opens the mystic star event's screen twice from one made-up event: while its drops still run and
 * after they have ended.
 */
#include "foundation/time/safe_clock.h"
#include "metagame/framework/metagame_provider.h"
#include "tour/playtest/opener.h"
#include "ui/framework/factory/view_controller_factory.h"
#include "ui/framework/ui_context.h"
#include "ui/screens/events/event_mystic_star_view_controller.h"
#include "ui/screens/events/screens.h"

namespace tour {
namespace {

// The calendar has no such event, so it borrows the goods of the guild's store.
ui::ScreenTask<> MysticStar(ui::ViewControllerFactory& factory, std::int64_t secondsOfDrops) {
    metagame::PlayerEvent event;
    event.Id = "mystic_star";
    event.Key = "guild_store";
    // Counted from the provider's clock, so the screen is in the same state whenever it is opened.
    event.DropEnd = factory.UIContext().Provider().SafeClock().Now() + secondsOfDrops;
    event.EventEnd = event.DropEnd + 200'000;
    const auto screen = co_await CreateEventMysticStarViewController(factory);
    screen->Setup(event);
    co_return screen;
}

// 90,000 seconds are 25 hours, so more than a day is left.
const Opener mysticStar("MysticStar", [](ui::ViewControllerFactory& factory) { return MysticStar(factory, 90'000); });
// The drops ended a second ago, but the event itself goes on for another 199,999 seconds.
const Opener mysticStarLate("MysticStarLate",
                            [](ui::ViewControllerFactory& factory) { return MysticStar(factory, -1); });

}  // namespace
}  // namespace tour
