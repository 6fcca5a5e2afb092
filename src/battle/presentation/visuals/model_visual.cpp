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
/// How much of a figure its flash covers, in equal parts of its time: a blink, so that a crowd under fire keeps its
/// colours.
constexpr std::array<float, 5> FlashAmounts{0.75f, 0.55f, 0.35f, 0.18f, 0.08f};
/// A flash is white with a breath of its colour: any other would mix with the figure's own to something muddy.
constexpr float FlashWhiteness = 0.88f;

/// Shared by all that look the same.
engine::MaterialRef Overlay(engine::Color color, float amount) {
    static std::map<std::array<float, 4>, engine::MaterialRef> materials;
    engine::MaterialRef& known = materials[{color.r, color.g, color.b, amount}];
    if (known) return known;
    const auto material = std::make_shared<engine::Material>(engine::Shader::Silhouette, "overlay");
    material->SetColor("_FillColor", color);
    material->SetFloat("_FillAmount", amount);
    return known = material;
}

/// The darker a colour, the less of it is laid over the figure, which stays recognisable under the brightest.
engine::MaterialRef TintOf(engine::Color color) {
    const float strength = std::max({color.r, color.g, color.b});
    if (strength <= 0) return nullptr;
    return Overlay({color.r / strength, color.g / strength, color.b / strength, 1}, std::min(strength, 1.0f) * 0.42f);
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
    // What is left of a flash gives way.
    flashStep_ = static_cast<int>(FlashAmounts.size());
    Show(color);
}

bool ModelTint::Flash(engine::Color color) {
    if (isFlashing_) return false;
    isFlashing_ = true;
    flashStart_ = engine::FrameLoop::Current().Time();
    flashColor_ = color;
    ShowFlash(0);
    return true;
}

void ModelTint::OnUpdate() {
    if (!isFlashing_) return;
    const double share = (engine::FrameLoop::Current().Time() - flashStart_) / FlashTime;
    if (share < 1) {
        const int step = static_cast<int>(share * static_cast<double>(FlashAmounts.size()));
        if (step > flashStep_) ShowFlash(step);
        return;
    }
    isFlashing_ = false;
    Show(color_);
}

void ModelTint::ShowFlash(int step) {
    flashStep_ = step;
    if (mode_ == Mode::Multiply) return Show(flashColor_);
    const auto whiten = [](float part) { return engine::Lerp(part, 1.0f, FlashWhiteness); };
    const engine::MaterialRef look = Overlay({whiten(flashColor_.r), whiten(flashColor_.g), whiten(flashColor_.b), 1},
                                             FlashAmounts[static_cast<std::size_t>(step)]);
    for (const engine::Ref<engine::WorldGraphic>& renderer : model_->Renderers) {
        if (renderer) renderer->SetMaterial(look);
    }
}

void ModelTint::Show(engine::Color color) const {
    for (const engine::Ref<engine::WorldGraphic>& renderer : model_->Renderers) {
        if (!renderer) continue;
        if (mode_ == Mode::Add)
            renderer->SetMaterial(TintOf(color));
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
