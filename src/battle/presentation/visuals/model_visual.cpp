#include "battle/presentation/visuals/model_visual.h"

#include <algorithm>
#include <array>
#include <map>

#include "engine/core/frame_loop.h"
#include "engine/render/material.h"
#include "engine/world/world_graphic.h"

namespace battle {

namespace {

constexpr double FlashTime = 0.3;

/// One for each colour, so that what flashes together is drawn together.
engine::MaterialRef OverlayOf(engine::Color color) {
    static std::map<std::array<float, 3>, engine::MaterialRef> materials;
    engine::MaterialRef& known = materials[{color.r, color.g, color.b}];
    if (known) return known;
    const float strength = std::max({color.r, color.g, color.b});
    const auto material = std::make_shared<engine::Material>(engine::Shader::Silhouette, "overlay");
    material->SetColor("_FillColor", {color.r / strength, color.g / strength, color.b / strength, 1});
    material->SetFloat("_FillAmount", std::min(strength, 1.0f) * 0.42f);
    return known = material;
}

}  // namespace

ModelTint& ModelTint::AddTo(VisualModel& model, Mode mode) {
    auto& tint = model.Owner().Add<ModelTint>();
    tint.model_ = &model;
    tint.mode_ = mode;
    if (mode == Mode::Add) tint.color_ = {0, 0, 0, 1};
    return tint;
}

void ModelTint::SetColor(engine::Color color) {
    color_ = color;
    Show(color);
}

bool ModelTint::Flash(engine::Color color) {
    if (isFlashing_) return false;
    isFlashing_ = true;
    flashEnd_ = engine::FrameLoop::Current().Time() + FlashTime;
    Show(color);
    return true;
}

void ModelTint::OnUpdate() {
    if (!isFlashing_ || engine::FrameLoop::Current().Time() < flashEnd_) return;
    isFlashing_ = false;
    Show(color_);
}

void ModelTint::Show(engine::Color color) const {
    const bool none = color.r <= 0 && color.g <= 0 && color.b <= 0;
    for (const engine::Ref<engine::WorldGraphic>& renderer : model_->Renderers) {
        if (!renderer) continue;
        if (mode_ == Mode::Add)
            renderer->SetMaterial(none ? nullptr : OverlayOf(color));
        else
            renderer->SetColor(color);
    }
}

engine::Vec3 ModelHold::Position() const {
    return model_ ? Root().WorldPosition() : engine::Vec3();
}

engine::Quat ModelHold::BodyRotation() const {
    return model_ && model_->Body ? model_->Body->WorldRotation() : engine::Quat();
}

void ModelHold::AttachTo(engine::Node& child, engine::Node& parent, bool turn) {
    child.SetParent(&parent);
    if (turn) child.SetWorldRotation(parent.WorldRotation());
    child.SetPosition({});
}

void ModelHold::DetachAll(engine::Node* parent) const {
    if (!model_) return;
    while (Root().ChildCount() > 1) Root().Child(1).SetParent(parent, true);
}

void ModelHold::SetLayer(int32_t layer) const {
    if (!model_) return;
    for (const engine::Ref<engine::WorldGraphic>& renderer : model_->Renderers) {
        if (renderer) renderer->Owner().SetLayer(layer);
    }
}

}  // namespace battle
