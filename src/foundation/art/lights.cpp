/*
 * Two ways to override a tagged light and the ambient light: one sets them at creation and puts
 * the old values back at its end, the other writes them anew in every late update and restores
 * nothing.
 */
#include "foundation/art/lights.h"

#include "engine/scene/scene.h"
#include "engine/world/light.h"
#include "engine/world/world.h"

namespace foundation {
namespace {

engine::Light* FindLight(const engine::Component& seeker, const std::string& tag) {
    const engine::Node* node = seeker.Owner().Home().FindByTag(tag);
    return node ? node->Get<engine::Light>() : nullptr;
}

void Set(engine::Light& light, const engine::Color& color, float intensity) {
    light.SetColor(color);
    light.SetIntensity(intensity);
}

}  // namespace

void ViewLight::OnCreated() {
    // The old values have to be read before Set overwrites them, as OnDestroyed has no other
    // source for them.
    light_ = FindLight(*this, DirectionalLightTag);
    if (light_) {
        originalColor_ = light_->GetColor();
        originalIntensity_ = light_->Intensity();
        if (ApplyDirectionalLight) Set(*light_, DirectionalColor, DirectionalIntensity);
    }
    originalAmbient_ = engine::World::AmbientLight();
    if (ApplyAmbient) engine::World::SetAmbientLight(AmbientColor);
}

void ViewLight::OnDestroyed() {
    if (light_) Set(*light_, originalColor_, originalIntensity_);
    engine::World::SetAmbientLight(originalAmbient_);
}

void LightControl::OnCreated() {
    // The lamp is looked up once, so one that gets the tag later is not found.
    light_ = FindLight(*this, MainLightTag);
}

void LightControl::OnLateUpdate() {
    if (AnimateMainLight && light_) Set(*light_, LightColor, Intensity);
    if (AnimateAmbient) engine::World::SetAmbientLight(AmbientColor);
}

}  // namespace foundation
