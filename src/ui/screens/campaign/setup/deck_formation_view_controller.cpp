/*
 * Runs the match set-up over blank stages, one for each deck, so that teams can be edited without
 * an opponent; the button walks through the decks and on the last one saves and closes.
 */
#include "ui/screens/campaign/setup/deck_formation_view_controller.h"

#include "ui/framework/screen.h"

namespace ui {

SCREEN(DeckFormationViewController, "MatchSetupView")

void DeckFormationViewController::Setup(battle::MatchType matchType) {
    constexpr std::size_t LegendsDecks = 3;
    LoadDecks(matchType, std::vector<StageConfig>(matchType == battle::MatchType::PvpLegends ? LegendsDecks : 1));
    for (const auto& spawn : view_->enemySpawns) spawn->Setup(false, "");
    view_->SetStage(foundation::Localize(GetHeaderKey(matchType)), "Pvp_material");
    SetCurrentMatchInfo(0);
    hasConfirmed_ = false;
}

void DeckFormationViewController::OnPlayButtonPressed() {
    // With three decks the first two presses only move on; the third validates and saves.
    if (!TrySelectNextDeck() && ValidateDeckFormations()) ConfirmFormation();
}

void DeckFormationViewController::ConfirmFormation() {
    hasConfirmed_ = true;
    SetDecks().Forget();
    Close();
}

}  // namespace ui
