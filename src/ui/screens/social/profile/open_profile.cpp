/*
 * Opens a player's profile as a stack popup and keeps the calling controller busy until the
 * popup's task ends.
 */
#include "ui/screens/social/profile/open_profile.h"

#include "battle/simulation/data/match_type.h"
#include "metagame/heroes/deck/deck.h"
#include "ui/framework/screen.h"
#include "ui/screens/social/screens.h"

namespace ui {

namespace {

// The unnamed parameter matters: it lives in the coroutine's frame, so the lock is released only
// after shown has completed.
Task<> BusyUntil(Locker::Unlocker /*busy*/, Task<> shown) {
    co_await shown;
}

}  // namespace

Task<> OpenProfile(Controller& from, std::string playerId, std::string deckKey) {
    Locker::Unlocker busy = from.BeBusy();
    if (!busy) return DoneTask();
    if (deckKey.empty()) deckKey = metagame::GetDeckKey(battle::MatchType::Campaign);
    return BusyUntil(std::move(busy),
                     from.PresentStackPopup(CreatePlayerProfilePopupViewController(
                         from.Factory(), std::move(playerId), deckKey, from.DismissCancellationToken())));
}

}  // namespace ui
