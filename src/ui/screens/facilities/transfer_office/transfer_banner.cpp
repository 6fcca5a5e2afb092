/*
 * Draws one faction's banner. SetFaction gives it its picture, name and figure, while SetLocked
 * and SetOpened switch its state and can be called again at any time.
 */
#include "ui/screens/facilities/transfer_office/transfer_banner.h"

#include "engine/ui/button.h"
#include "engine/views/element.h"
#include "foundation/localization/game_localization_extensions.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/screens/facilities/transfer_office/transfer_themes.h"

namespace ui {

ELEMENT(TransferBanner, Widget, selfButton, cloth, hero, factionImage, nameText, costCurrencyInfo, timer, lockedObjects,
        openedObjects)

void TransferBanner::SetFaction(std::string_view faction) {
    factionImage->SetSprite(GetFactionAssetKey(faction));
    nameText->SetText(foundation::ToLocalizedFactionName(faction));
    // A faction without a theme still gets its emblem and name, but cloth and hero keep what they
    // had.
    if (const TransferTheme* theme = FindTransferTheme(faction)) {
        cloth->SetSpriteKey(theme->Poster);
        hero->SetModel(LoadFigure(std::string(theme->Figures.back())));
    }
}

void TransferBanner::SetLocked(bool isLocked) {
    // White is set when unlocked, so a banner that was dimmed before gets its normal look back.
    const Color tint = isLocked ? Color{0.5f, 0.5f, 0.58f, 1} : Color{1, 1, 1, 1};
    cloth->SetColor(tint);
    hero->SetColor(tint);
    for (const Ref<Node>& each : lockedObjects) each->SetActive(isLocked);
}

void TransferBanner::SetOpened(bool isOpened) {
    for (const Ref<Node>& each : openedObjects) each->SetActive(isOpened);
}

}  // namespace ui
