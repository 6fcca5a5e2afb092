/*
 * Fills one summon card. Setup brings a reused card back to a plain state, and the owner then adds
 * theme, divided title, countdown and click handlers on top, so Setup has to come first.
 */
#include "ui/screens/facilities/transfer_office/transfer_card.h"

#include "engine/views/element.h"
#include "ui/screens/facilities/transfer_office/transfer_themes.h"

namespace ui {

ELEMENT(TransferCard, Widget, selfButton, infoButton, changeButton, summonButtonLeft, summonButtonRight, currencyInfo,
        refreshesIn, loadingContainer, background, emblem, titleTopText, titleText, titleBottomText, heroes)

void TransferCard::Setup(std::string_view title) {
    Recycle();
    SetDividedTitle({}, foundation::Localize(title), {});
    SetSummonEnabled(true);
    // The change button, countdown and loading sign belong to the faction card and would otherwise
    // stay on a cell reused for another summon.
    changeButton->SetVisible(false);
    refreshesIn->Stop();
    refreshesIn->SetVisible(false);
    loadingContainer->SetActive(false);
}

void TransferCard::SetDividedTitle(std::string_view top, std::string_view middle, std::string_view bottom) {
    titleTopText->SetVisible(!top.empty());
    titleTopText->SetText(top);
    titleText->SetText(middle);
    titleBottomText->SetVisible(!bottom.empty());
    titleBottomText->SetText(bottom);
}

void TransferCard::SetTheme(std::string_view key) {
    const TransferTheme* theme = FindTransferTheme(key);
    // An unknown key keeps the old poster, so callers pick a fallback key themselves.
    if (!theme) return;
    background->SetSpriteKey(theme->Poster);
    // A card may have no more hero slots than the theme has figures, because at refuses an index
    // past the end.
    for (std::size_t i = 0; i < heroes.size(); ++i) heroes[i]->SetModel(LoadFigure(std::string(theme->Figures.at(i))));
}

void TransferCard::SetSummonEnabled(bool isEnabled) {
    summonButtonLeft->SetInteractable(isEnabled);
    summonButtonLeft->SetType(isEnabled ? ButtonType::Secondary : ButtonType::Disabled);
    summonButtonRight->SetInteractable(isEnabled);
    summonButtonRight->SetType(isEnabled ? ButtonType::Primary : ButtonType::Disabled);
}

}  // namespace ui
