#pragma once

#include "battle/presentation/visuals/visual_animators.h"
#include "battle/presentation/visuals/visual_contracts.h"
#include "engine/scene/ref.h"

namespace battle {

/// Carries an effect that belongs to no entity: the shot of an enemy on its way to the target.
class FeedbackHolder final : public IEntityVisual {
public:
    /// The effect moves in the space of a team's root.
    FeedbackHolder(int16_t id, engine::Node* teamRoot) : id_(id), teamRoot_(teamRoot) {}

    int16_t Id() const override { return id_; }
    engine::Vec3 VisualPosition() const override { return {}; }
    engine::Quat CurrentRotation() const override { return {0, 0, 0, 0}; }
    IVisualAnimator& VisualAnimator() override { return animator_; }
    void SetColorOverlay(engine::Color) override {}
    void SetRenderLayer(int32_t) override {}

    void Attach(engine::Node& child) override;
    bool IsAttached() const;
    void SetPosition(engine::Vec3 position);
    /// Back to where the effect came from, whatever the argument.
    void Detach(engine::Node*) override;

private:
    int16_t id_;
    NullVisualAnimator animator_;
    engine::Ref<engine::Node> teamRoot_, formerParent_, vfx_;
};

}  // namespace battle
