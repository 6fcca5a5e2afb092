/*
 * Turns the numbers and states given by the controller into texts, icons and overlays, and shows
 * or hides the board as a whole.
 */
#include "ui/screens/competition/gauntlet/gauntlet_view.h"

#include "engine/views/element.h"
#include "ui/screens/competition/shared/fetched_list.h"

namespace ui {

ELEMENT(UIGauntletWave, Widget, titleText, winIcon, loseIcon, foe)
ELEMENT(UIGauntletStage, Widget, titleText, previousStateOverlay, currentStateOverlay, upcomingStateOverlay, waves)
ELEMENT(UIGauntletStageNumber, Widget, bgImage, numberText)
ELEMENT(GauntletView, CanvasView, timerTextTop, infoButton, playButton, storeButton, proceedButton, prizeButton,
        prizeImage, phaseText, gauntletStages, gauntletStageNumber, clubPanel, clubBadge, tournamentCanvasGroup,
        progressBarView)

void UIGauntletWave::Setup(int waveNumber, State state) {
    titleText->SetKey("wave_n", waveNumber);
    winIcon->SetActive(state == State::Win);
    loseIcon->SetActive(state == State::Lose);
    // The foe stays for a lost wave as well as for one not yet decided.
    foe->SetActive(state != State::Win);
}

void UIGauntletStage::Setup(std::string_view title, State state) {
    titleText->SetText(title);
    // The three tests exclude one another, so one overlay at most is on.
    currentStateOverlay->SetActive(state == State::Current);
    upcomingStateOverlay->SetActive(state == State::Upcoming);
    previousStateOverlay->SetActive(state == State::Previous);
}

void UIGauntletStageNumber::Setup(int number, bool isActive) {
    numberText->SetText(std::to_string(number));
    bgImage->SetSpriteKey(isActive ? "buttonRoundOrange" : "buttonRoundGrey");
}

void GauntletView::ShowGauntlet() {
    // A redraw that has a run to show ends here, so a board already in sight must not fade in
    // again.
    if (tournamentCanvasGroup->IsVisible()) return;
    tournamentCanvasGroup->SetVisible(true);
    FetchedList::FadeIn(*tournamentCanvasGroup);
}

void GauntletView::HideGauntlet() {
    tournamentCanvasGroup->SetVisible(false);
}

}  // namespace ui
