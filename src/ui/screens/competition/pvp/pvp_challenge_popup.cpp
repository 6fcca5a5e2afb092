/*
 * Lists possible opponents for one PvP mode beside the player's tickets. Refresh fills the list
 * when the popup is presented and after a return from the match setup, unless the season is over;
 * each row is then bound to the PvPChallenge component, which handles the taps. Observers on the
 * currencies and the mode's cache keep ticket counts and row prices current between fetches.
 */
#include "ui/screens/competition/pvp/pvp_challenge_popup.h"

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/social/leaderboard/leaderboards.h"
#include "ui/framework/screen.h"
#include "ui/screens/competition/screens.h"
#include "ui/screens/store/diamonds/store_exchange_item_popup_view_controller.h"
#include "ui/screens/store/screens.h"

namespace ui {

namespace {

constexpr const char* OpponentsError = "error_loading_pvp_arena_possible_opponents";

}  // namespace

ELEMENT(PvPArenaChallengePopupView, CanvasView, titleText, ticketsText, freeTicketsText, scene, ticketIcon,
        currencyInfoButton, opponents)
SCREEN_AS(CreatePvPArenaChallengePopupViewController, PvPArenaChallengePopupViewController, "PvPArenaFindMatchView",
          std::cref(ArenaMode))
SCREEN_AS(CreatePvPLegendsChallengePopupViewController, PvPLegendsChallengePopupViewController, "PvPArenaFindMatchView",
          std::cref(LegendsMode))

PvPChallengePopupViewController::PvPChallengePopupViewController(PvPArenaChallengePopupView& view, UIContext& context,
                                                                 const PvPMode& mode)
    : ViewControllerOf(view, context),
      mode_(mode),
      challenge_(
          AddComponent<PvPChallenge>(mode, PvPChallenge::Rules{mode.IsArena(), mode.NoTicketTip, OpponentsError})) {
    // The mode is fixed for the popup's lifetime, so title, scene and icon are set just once.
    view.titleText->SetKey(metagame::Leaderboards::GetTitleLocalizationKey(mode.Key));
    view.scene->SetSpriteKey(mode.Scene);
    view.ticketIcon->SetSpriteKey(mode.TicketIcon);
    OnClick(view.currencyInfoButton, &PvPChallengePopupViewController::BuyTickets);
    Listen(challenge_.Returned, &PvPChallengePopupViewController::OnReturned);
    // Acts only in focus; a return from the match setup makes its own check in OnReturned. In the
    // legends nothing happens here, since ChecksSeason is set for the arena alone and
    // HasSeasonFinished stays false.
    Listen(Provider().NewDay, [this] {
        if (IsFocused() && challenge_.HasSeasonFinished()) Refresh().Forget();
    });
    AddCacheObserverCallback(Provider().CurrenciesCache(), &PvPChallengePopupViewController::UpdateTickets);
    // Free battles also decide whether the rows show "price_free" or a ticket price, hence the
    // call to UpdateTickets.
    AddCacheObserverCallback(mode.Cache(Provider()), [this] {
        view_->freeTicketsText->SetKey("pvp_free_battles_n", mode_.Cache(Provider()).FreeTickets());
        UpdateTickets();
    });
}

Task<> PvPChallengePopupViewController::Refresh() {
    // Hidden first, so that the old opponents are not on offer while new ones are fetched.
    view_->opponents->Hide();
    UpdateTickets();
    if (challenge_.HasSeasonFinished()) {
        // The popup closes only after the player has seen why.
        co_await Popups().ShowInfoPopup("season_has_finished", "btn_ok", DismissCancellationToken());
        co_return Close();
    }
    // The client answers through two callbacks; Reply turns them into one task that can be
    // awaited.
    const Reply<std::vector<metagame::LeaderboardPlayer>> reply;
    mode_.Client(Provider()).GetPossibleOpponents(reply.Success(), reply.Failure());
    const auto fetching = FetchOrClose(*this, *view_->opponents->state, reply.Task(), OpponentsError);
    const std::vector<metagame::LeaderboardPlayer> opponents = co_await fetching;
    // The callback owns a copy of the opponents, as it may be called for a row after this
    // coroutine has ended.
    view_->opponents->Show<PvPOpponentRow>(opponents.size(), [this, opponents](PvPOpponentRow& item, int index) {
        const metagame::LeaderboardPlayer& opponent = opponents.at(static_cast<std::size_t>(index));
        item.row->Show({.Id = opponent.PlayerId,
                        .Name = opponent.Username,
                        .BadgeMask = opponent.ClubBadgeMask,
                        .Detail = foundation::Localize("pvp_power_n", foundation::ToLongNumber(opponent.Power))});
        item.pvpScoreText->SetText(std::to_string(opponent.Score));
        challenge_.Bind(item, opponent.PlayerId);
    });
}

void PvPChallengePopupViewController::OnReturned() {
    // Here the popup closes without the message that Refresh would show.
    if (challenge_.HasSeasonFinished()) return Close();
    Refresh().Forget();
}

void PvPChallengePopupViewController::UpdateTickets() {
    view_->ticketsText->SetText(
        foundation::ToShortNumber(Provider().CurrenciesCache().GetCurrencyAmount(mode_.Ticket)));
    // Each row's price button holds the ticket amount given to it by Bind, so the rows must be
    // filled again when it changes.
    view_->opponents->rows->RecalculateData();
}

Task<> PvPChallengePopupViewController::BuyTickets() {
    // Nothing is redrawn at the end: a change in the currencies cache reaches the texts through
    // UpdateTickets.
    const auto popup = co_await CreateStoreExchangeItemPopupViewController(Factory(), DismissCancellationToken());
    popup->Setup(mode_.BuyTicketsTitle, Provider().CurrenciesCache().GetCurrencyByType(mode_.Ticket));
    co_await PresentStackPopup(popup);
}

}  // namespace ui
