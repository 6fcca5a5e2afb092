/*
 * Switches a card between its open and its locked look.
 */
#include "ui/screens/competition/shared/mode_card.h"

#include "engine/views/element.h"

namespace ui {

ELEMENT(ModeCard, BasicButton, art, lockedImage, openOnly, stateText)

void ModeCard::SetState(bool isOpen, std::string_view state) {
    // An open card drops the material, so the grey goes when its mode opens.
    for (const auto& picture : art) picture->SetMaterial(isOpen ? nullptr : Material::Named("greyscale"));
    lockedImage->SetActive(!isOpen);
    openOnly->SetActive(isOpen);
    stateText->SetText(state);
}

}  // namespace ui
