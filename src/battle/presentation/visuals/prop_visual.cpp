/*
 * Shows a prop's hit points and its reactions to hits. Two paths lead in: events that Bind
 * subscribes to trigger the flash and the hiding, while Sync brings position and hit points from
 * the snapshot. SetHp stores the new number at once, but the text follows with a short pop of the
 * sign, and ShowHp reads the stored value when it is called.
 */
#include "battle/presentation/visuals/prop_visual.h"

#include <fmt/format.h>

#include "battle/presentation/visuals/animation_constants.h"
#include "battle/presentation/visuals/visual_utils.h"
#include "battle/simulation/events/prop_events.h"
#include "engine/core/frame_loop.h"
#include "engine/motion/animator.h"
#include "engine/motion/node_tweens.h"
#include "engine/world/world_label.h"

namespace battle {
namespace {

void SwitchAll(const std::vector<engine::Ref<engine::Node>>& nodes, bool active) {
    for (const engine::Ref<engine::Node>& node : nodes) {
        // Nodes already in the wanted state are left alone, and empty references are skipped.
        if (node && node->ActiveSelf() != active) node->SetActive(active);
    }
}

}  // namespace

void PropVisual2d::Bind(IEventSub& events, int16_t entityId, engine::Vec3 initialDirection) {
    entityId_ = entityId;
    initialDirection_ = VisualUtils::LookAlong(initialDirection);
    model_.Root().SetRotation({});
    model_->Body->SetRotation(initialDirection_);
    if (model_->HpText) model_->HpText->SetText("");
    tint_ = &ModelTint::AddTo(*model_, ModelTint::Mode::Multiply);
    // Without a controller the null animator from the declaration stays, so animator_ can be used
    // without a check.
    if (model_->Controller)
        animator_ = std::make_unique<AnimatorVisualAnimator>(*model_->Controller, model_->Body.Get());
    Listen<OnPropReceiveDamageEvent>(events, entityId, &PropVisual2d::OnReceiveDamage);
    Listen<OnPropDestroyedEvent>(events, entityId, &PropVisual2d::OnDestroyed);
}

void PropVisual2d::OnReceiveDamage(const OnPropReceiveDamageEvent& damage) {
    // A hit that leaves nothing does not flash, and the animation is triggered only if Flash
    // returns true.
    if (damage.HP > 0 && tint_ && tint_->Flash({1, 0.65f, 0.65f, 1}))
        animator_->SetTrigger(AnimationConstants::EnemyHashesTrigger::TakeDamage);
}

void PropVisual2d::OnDestroyed(const OnPropDestroyedEvent&) {
    if (model_) model_.Root().SetActive(false);
}

void PropVisual2d::Sync(const PropSnapshot& me, const Snapshot&, const IQuerySnapshot&, float, bool) {
    SetHp(me.HP);
    if (!model_) return;
    model_.Root().SetPosition(VisualUtils::ToVector3(me.Position));
    model_->Body->SetRotation(initialDirection_);
}

void PropVisual2d::SetHp(int64_t hp) {
    // An unchanged value must not restart the pop, since Sync passes the hit points in every time.
    if (hp == visualHp_) return;
    visualHp_ = hp;
    if (!model_) return;
    // Zero counts as positive: 0 shows the positive objects, -1 the negative ones.
    SwitchAll(model_->HpPositiveObjs, hp >= 0);
    SwitchAll(model_->HpNegativeObjs, hp < 0);
    // A pop still under way is finished first, so that two sequences don't scale the same sign.
    hpSequence_.Complete();
    if (!model_->HpText) return;
    engine::Node& sign = model_->HpText->Owner();
    const auto show = [this] { ShowHp(); };
    hpSequence_ = engine::Sequence(sign)
                      .Append(ScaleTo(sign, 1.2f, 0.1f).Ease(engine::Ease::OutSine))
                      .Call(show)
                      .Append(ScaleTo(sign, 1, 0.1f).Ease(engine::Ease::InSine))
                      .OnComplete(show);
}

void PropVisual2d::ShowHp() {
    if (!model_ || !model_->HpText) return;
    // On a fence 5 reads "+5" and 0 reads "+0"; -3 needs no sign added, as the number brings its
    // own minus.
    const bool hasSign = model_->HpSignEnabled && visualHp_ >= 0;
    model_->HpText->SetText(fmt::format("{}{}", hasSign ? "+" : "", visualHp_));
}

void PropVisual2d::Attach(engine::Node& child) {
    if (model_) ModelHold::AttachTo(child, *model_->Body, true);
}

void PropVisual2d::Release() {
    // The sequence calls back into this object, so it is stopped before the model is given up.
    hpSequence_.Kill();
    if (model_) {
        for (const engine::Ref<engine::Node>& node : model_->ForceDestroyObjs) {
            if (node) node->Destroy();
        }
    }
    ModelVisual::Release();
}

}  // namespace battle
