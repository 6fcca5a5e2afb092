/*
 * Passes public values on to a material when they differ from the last ones passed on. Those start
 * at zero, so a value that stays zero from the start leaves the material as it is.
 */
#include "foundation/art/material_controllers.h"

#include "engine/core/log.h"

namespace foundation {

// A value that the material refuses is not tried again before it changes.

void MaterialOffsetController::OnUpdate() {
    const engine::Vec2 change = TextureOffset - lastOffset_;
    // Squared, this is a distance of 0.00001 from the last offset sent, so slow drift still adds
    // up: steps of 0.000004 go out at the third.
    if (!TargetMaterial || TextureProperty.empty() || engine::Dot(change, change) < 1e-10f) return;
    lastOffset_ = TextureOffset;
    if (!TargetMaterial->SetTextureOffset(TextureProperty, TextureOffset)) {
        engine::LogWarning("A propriedade de textura '{}' não foi encontrada no material '{}'.", TextureProperty,
                           TargetMaterial->Name());
    }
}

void MaterialPropertyController::OnUpdate() {
    if (!TargetMaterial || MaterialProperty.empty() || PropertyValue == lastValue_) return;
    lastValue_ = PropertyValue;
    if (!TargetMaterial->SetFloat(MaterialProperty, PropertyValue)) {
        engine::LogWarning("A propriedade '{}' não foi encontrada no material '{}'.", MaterialProperty,
                           TargetMaterial->Name());
    }
}

}  // namespace foundation
