#include "battle/presentation/visuals/model_visual.h"

#include <algorithm>

#include "engine/render/material.h"
#include "engine/world/world_graphic.h"

namespace battle {

void ModelTint::Apply(const VisualModel& model, engine::Color color) {
    const bool none = mode_ == Mode::Add ? color.r <= 0 && color.g <= 0 && color.b <= 0
                                         : color.r >= 1 && color.g >= 1 && color.b >= 1;
    if (mode_ == Mode::Add && !none) {
        if (!material_) material_ = std::make_shared<engine::Material>(engine::Shader::Silhouette, "overlay");
        const float strength = std::max({color.r, color.g, color.b});
        material_->SetColor("_FillColor", {color.r / strength, color.g / strength, color.b / strength, 1});
        material_->SetFloat("_FillAmount", std::min(strength, 1.0f) * 0.42f);
    }
    for (const engine::Ref<engine::WorldGraphic>& renderer : model.Renderers) {
        if (!renderer) continue;
        if (mode_ == Mode::Add)
            renderer->SetMaterial(none ? nullptr : material_);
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
