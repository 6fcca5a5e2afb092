#include "ui/screens/competition/gauntlet/gauntlet_view.h"

#include "engine/views/element.h"
#include "ui/screens/competition/shared/fetched_list.h"

namespace ui {

ELEMENT(UIGauntletWave, Widget, titleText, winIcon, loseIcon, openIcon)
ELEMENT(UIGauntletStage, Widget, titleText, card, previousStateOverlay, waves)
ELEMENT(UIGauntletStageNumber, Widget, bgImage, numberText)
ELEMENT(GauntletView, CanvasView, timerTextTop, infoButton, playButton, storeButton, proceedButton, prizeButton,
        prizeImage, phaseText, gauntletStages, gauntletStageNumber, clubPanel, clubBadge, tournamentCanvasGroup,
        progressBarView)

void UIGauntletWave::Setup(int waveNumber, State state) {
    titleText->SetLocalizationKey("wave_n", waveNumber);
    winIcon->SetActive(state == State::Win);
    loseIcon->SetActive(state == State::Lose);
    openIcon->SetActive(state == State::None);
}

void UIGauntletStage::Setup(std::string_view title, State state) {
    titleText->SetText(title);
    card->SetSpriteKey(state == State::Current ? "cardGold" : state == State::Previous ? "cardDone" : "card");
    previousStateOverlay->SetActive(state == State::Previous);
}

void UIGauntletStageNumber::Setup(int number, bool isActive) {
    numberText->SetText(std::to_string(number));
    bgImage->SetSpriteKey(isActive ? "buttonRoundOrange" : "buttonRoundGrey");
}

void GauntletView::ShowGauntlet() {
    if (tournamentCanvasGroup->IsVisible()) return;
    tournamentCanvasGroup->SetVisible(true);
    FetchedList::FadeIn(*tournamentCanvasGroup);
}

void GauntletView::HideGauntlet() {
    tournamentCanvasGroup->SetVisible(false);
}

}  // namespace ui
