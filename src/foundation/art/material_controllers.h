#pragma once

#include <string>

#include "engine/render/material.h"
#include "engine/scene/component.h"

namespace foundation {

// Lets an animation move a material's texture: whatever Offset becomes is passed on.
class MaterialOffsetController final : public engine::Component {
public:
    engine::MaterialRef TargetMaterial;
    std::string TextureProperty = "_MainTex";
    engine::Vec2 TextureOffset;

    void OnUpdate() override;

private:
    engine::Vec2 lastOffset_;
};

// The same for a number of the material.
class MaterialPropertyController final : public engine::Component {
public:
    engine::MaterialRef TargetMaterial;
    std::string MaterialProperty = "_Color";
    float PropertyValue = 0;

    void OnUpdate() override;

private:
    float lastValue_ = 0;
};

}  // namespace foundation
