#pragma once

#include "battle/presentation/visuals/model_visual.h"
#include "engine/core/task.h"
#include "engine/motion/tween.h"

namespace battle {

struct OnPropDestroyedEvent;
struct OnPropReceiveDamageEvent;

/// A barrel, a fence or a finishing line on the road, with its hit points written on it.
class PropVisual2d final : public ModelVisual<IPropVisual> {
public:
    using ModelVisual::ModelVisual;
    ~PropVisual2d() override { hpSequence_.Kill(); }

    void Bind(IEventSub& events, int16_t entityId, engine::Vec3 initialDirection);

    void Sync(const PropSnapshot& me, const Snapshot&, const IQuerySnapshot&, float, bool) override;
    void Attach(engine::Node& child) override;
    void Release() override;

    /// Others can't move a prop: only its own hits do.
    IVisualAnimator& VisualAnimator() override { return nobody_; }
    std::string Key() const override { return {}; }
    engine::Vec3 TagOffset() const override { return {0, 1.5f, 0}; }
    int64_t VisualHP() const override { return visualHp_; }
    int64_t VisualMaxHP() const override { return 0; }
    float Scale() const override { return 1; }
    float CollisionRadius() const override { return 0; }

    void SetHp(int64_t hp);

private:
    void OnReceiveDamage(const OnPropReceiveDamageEvent& damage);
    void OnDestroyed(const OnPropDestroyedEvent&);
    void ShowHp();

    NullVisualAnimator nobody_;
    std::unique_ptr<IVisualAnimator> animator_ = std::make_unique<NullVisualAnimator>();
    engine::Quat initialDirection_;
    int64_t visualHp_ = 0;
    engine::Ref<ModelTint> tint_;
    engine::Tween hpSequence_;
};

}  // namespace battle
