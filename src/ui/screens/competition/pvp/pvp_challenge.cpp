/*
 * Leads from a tapped opponent to the match setup and back. Bind gives a row its price and two
 * click handlers; a tap on play runs Challenge, which checks season and ticket, fetches the
 * opponent's teams, presents the setup and waits for its dismissal. Returned then tells the owning
 * screen to look again. The free functions let other screens make the same checks.
 */
#include "ui/screens/competition/pvp/pvp_challenge.h"

#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/screens.h"
#include "ui/screens/campaign/setup/pvp_match_setup_view_controller.h"
#include "ui/screens/social/profile/open_profile.h"

namespace ui {

ELEMENT(PvPOpponentRow, Widget, row, pointsIcon, pvpScoreText, playButton)

bool RefuseFrozenSeason(Controller& screen, const PvPMode& mode) {
    const metagame::PvPArenaLeaderboard* season = mode.Cache(screen.Provider()).Leaderboard();
    const std::int64_t now = screen.Provider().SafeClock().Now();
    // Without a season in the cache nothing is refused. With a freeze at 1000 and a finish at
    // 1600, a tap at 1300 is refused and the tip shows 300 left.
    if (!season || now <= season->UnixFreezeAt) return false;
    const std::int64_t left = std::max<std::int64_t>(season->UnixFinishAt - now, 0);
    screen.Tips().ShowAlertMessageTip(foundation::Localize("season_starts_in", foundation::ToTimer(left)));
    return true;
}

bool HasPvPTicket(metagame::MetagameProvider& provider, const PvPMode& mode) {
    return mode.Cache(provider).HasFreeTickets() || provider.CurrenciesCache().GetCurrencyAmount(mode.Ticket) > 0;
}

void PvPChallenge::Bind(PvPOpponentRow& item, const std::string& opponentId) {
    item.pointsIcon->SetSpriteKey(mode_.PointsIcon);
    if (mode_.Cache(Provider()).HasFreeTickets())
        item.playButton->SetPriceText("price_free");
    else
        item.playButton->SetPrice(mode_.TicketIcon, 1, Provider().CurrenciesCache().GetCurrencyAmount(mode_.Ticket));
    // The handlers keep their own copy of the id, since they run long after the caller's string
    // may be gone.
    item.WhenClicked(*item.row, [this, opponentId] { OpenProfile(*this, opponentId, mode_.Key).Forget(); });
    item.WhenClicked(*item.playButton, [this, opponentId] { Challenge(opponentId).Forget(); });
}

bool PvPChallenge::HasSeasonFinished() const {
    const metagame::PvPArenaLeaderboard* season = mode_.Cache(Provider()).Leaderboard();
    // Stays false when the rules don't check the season, and when no leaderboard is cached.
    return rules_.ChecksSeason && season && Provider().SafeClock().Now() >= season->UnixFinishAt;
}

Task<> PvPChallenge::Challenge(std::string opponentId) {
    // Held until the coroutine ends, so also while the match setup is open; a challenge that can't
    // get it stops without a word.
    const auto busy = Holder()->BeBusy();
    // The next season has other opponents.
    if (busy && HasSeasonFinished()) co_return Returned.Raise();
    if (!busy || (rules_.ChecksSeason && RefuseFrozenSeason(*this, mode_))) co_return;
    if (!HasPvPTicket(Provider(), mode_)) co_return Tips().ShowAlertMessageTip(rules_.NoTicketTip);

    const auto fetching = CallOrClose(mode_.Client(Provider()).GetPreMatchEnemies(opponentId), rules_.LoadError);
    const metagame::MetagamePvPClient::Stages teams = co_await fetching;
    // The setup is never given an empty list of teams.
    if (teams.empty()) co_return co_await Popups().ShowErrorPopup(rules_.LoadError, DismissCancellationToken());
    const auto setup = co_await CreatePvpMatchSetupViewController(Factory(), DismissCancellationToken());
    setup->Setup(mode_.MatchType, teams);
    co_await PresentStackFullScreen(setup);
    co_await setup->WaitDismiss(DismissCancellationToken());
    // Set before the event, because a listener may close its screen, and whoever waits for that
    // then asks HasPlayedMatch.
    hasPlayedMatch_ = true;
    Returned.Raise();
}

}  // namespace ui
