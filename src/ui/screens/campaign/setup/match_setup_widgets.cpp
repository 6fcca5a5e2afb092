/*
 * Draws the small parts of the match setup: the buttons that choose a deck and the portals that
 * hint at the enemies.
 */
#include "ui/screens/campaign/setup/match_setup_widgets.h"

#include "engine/views/element.h"
#include "ui/components/assets/asset_keys.h"

namespace ui {

ELEMENT(DeckNumberButton, BasicButton, numberText, notificationDot, selectableGraphics, selectedColor, unselectedColor)
ELEMENT(MatchSetupEnemySpawn, Widget, spawnImage, bossImage, factionImageBg, factionImage, normalSprite, bossSprite)

void DeckNumberButton::Setup(int deckIndex, std::function<void(int)> onClicked) {
    // Players count from 1: deck 0 reads "1", while the callback still gets 0.
    numberText->SetText(std::to_string(deckIndex + 1));
    SetNotificationDotVisible(false);
    clicked_ = OnClick().Subscribe([deckIndex, onClicked] { onClicked(deckIndex); });
}

void DeckNumberButton::SetSelected(bool isSelected) {
    for (const auto& graphic : selectableGraphics) graphic->SetColor(isSelected ? selectedColor : unselectedColor);
}

void MatchSetupEnemySpawn::Setup(bool isBoss, std::string_view faction) {
    spawnImage->SetSpriteKey(isBoss ? bossSprite : normalSprite);
    bossImage->SetVisible(isBoss);
    // An empty name and "neutral" both mean no hint. The faction picture then keeps its former
    // sprite, and only its background is hidden.
    const bool hasFaction = !faction.empty() && faction != "neutral";
    factionImageBg->SetVisible(hasFaction);
    if (hasFaction) factionImage->SetSprite(GetFactionAssetKey(faction));
}

}  // namespace ui
