/*
 * Maps the kind of an event to its theme colour and, for some kinds, its art, by searching a small
 * constant table.
 */
#include "ui/screens/events/event_look.h"

#include <algorithm>

#include "metagame/progression/events/player_event.h"

namespace ui {

const EventLook& LookOfEvent(std::string_view kind) {
    namespace Kind = metagame::PlayerEvents::Kind;
    // Static, because callers get a reference into it. Fields left out stay empty: the last two
    // kinds have just a colour.
    static constexpr EventLook Looks[] = {
        {Kind::DoubleBountyRewards, "fire", "iconEventDoubleBounty", "bannerDoubleBounty", "titleRibbonOrange"},
        {Kind::DoubleGauntletRewards, "ice", "iconEventDoubleGauntlet", "bannerDoubleGauntlet", "titleRibbonBlue"},
        {Kind::QuestExploration, "nature", "iconEventExploration"},
        {Kind::TrialHero, "dark"},
        {Kind::KingsRoad, "mythical"},
    };
    static constexpr EventLook Plain{{}, "blue"};
    const auto found = std::ranges::find(Looks, kind, &EventLook::Kind);
    // Unknown kinds get the plain look, so callers always have a colour.
    return found == std::end(Looks) ? Plain : *found;
}

}  // namespace ui
