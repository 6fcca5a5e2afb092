/*
 * Switches a map icon between its locked and its open look.
 */
#include "ui/components/buttons/map_icon_button.h"

#include "engine/views/element.h"

namespace ui {

using namespace engine;

void MapIconButton::SetLocked(bool locked) {
    lockIcon->SetVisible(locked);
    mapIcon->SetMaterial(locked ? Material::Named("greyscale") : nullptr);
    if (visitors) visitors->SetActive(!locked);
    // By default the locked colour has alpha 0, so the particles turn transparent but aren't
    // stopped.
    for (const auto& particles : relativeParticles)
        particles->SetColor(locked ? disabledParticleColor : enabledParticleColor);
    // This changes the look only; whether the button is interactable stays as it was.
    SetType(locked ? ButtonType::Disabled : ButtonType::InformationDark);
}

ELEMENT(MapIconButton, SmartButton, lockIcon, mapIcon, visitors, relativeParticles, enabledParticleColor,
        disabledParticleColor, SetLocked)

}  // namespace ui
