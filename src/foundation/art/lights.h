#pragma once

#include <string>

#include "engine/core/geometry.h"
#include "engine/scene/component.h"

namespace engine {
class Light;
}

namespace foundation {

// Lights the world for as long as its node exists; then the light is as it was before.
class ViewLight final : public engine::Component {
public:
    bool ApplyDirectionalLight = false;
    std::string DirectionalLightTag = "MainLight";  // of the node that carries the lamp
    engine::Color DirectionalColor;
    float DirectionalIntensity = 1;
    bool ApplyAmbient = false;
    engine::Color AmbientColor;

    void OnCreated() override;
    void OnDestroyed() override;

private:
    engine::Ref<engine::Light> light_;
    engine::Color originalColor_;
    float originalIntensity_ = 1;
    engine::Color originalAmbient_;
};

// Lights the world in every frame in which its node is active, and leaves the light like that. A timeline drives it
// through that: "Evening.active": "0 1, 2 1, 2.01 0".
class LightControl final : public engine::Component {
public:
    bool AnimateMainLight = true;
    std::string MainLightTag = "MainLight";
    engine::Color LightColor;
    float Intensity = 1;
    bool AnimateAmbient = true;
    engine::Color AmbientColor;

    void OnCreated() override;
    void OnLateUpdate() override;

private:
    engine::Ref<engine::Light> light_;
};

}  // namespace foundation
