/*
 * Drives an enemy's model from two sides: snapshots set place, HP and walking, while events set
 * off flashes, death and attacks. An attack is a coroutine that waits between animation triggers,
 * and Sync, a newer attack or the release of the visual can end it. Bind comes first, since it
 * picks the animator and subscribes to the events.
 */
#include "battle/presentation/visuals/enemy_visual.h"

#include "battle/presentation/visuals/animation_constants.h"
#include "battle/presentation/visuals/visual_utils.h"
#include "battle/simulation/events/enemy_events.h"
#include "engine/core/frame_loop.h"
#include "engine/core/numbers.h"
#include "engine/motion/animator.h"
#include "engine/motion/world_figure.h"

namespace battle {

using engine::FrameLoop;
namespace Trigger = AnimationConstants::EnemyHashesTrigger;

void EnemyVisual2d::Bind(IEventSub& events, int16_t entityId, float scale, int32_t level, int32_t tier,
                         float cameraAngle) {
    entityId_ = entityId;
    scale_ = scale;
    level_ = level;
    tier_ = tier;
    tint_ = &ModelTint::AddTo(*model_, ModelTint::Mode::Add);
    if (model_->Mesh) model_->Mesh->SetWorldRotation(engine::Quat::FromEuler({cameraAngle, 0, 0}));
    // A baked figure goes before a controller; a model with neither is moved by tweens and must
    // have a Body.
    if (model_->BakedFigure) {
        animator_ = std::make_unique<ShaderVisualAnimator>(
            std::make_unique<FigureAnimationPlayer>(*model_->BakedFigure), model_->Body.Get());
    } else if (model_->Controller) {
        animator_ = std::make_unique<AnimatorVisualAnimator>(*model_->Controller,
                                                             model_->UseDeathAnim ? nullptr : model_->Body.Get());
    } else {
        animator_ = std::make_unique<TweenerVisualAnimator>(*model_->Body);
    }
    Listen<OnEnemyReceiveDamageEvent>(events, entityId, &EnemyVisual2d::OnReceiveDamage);
    Listen<OnEnemyDiedEvent>(events, entityId, &EnemyVisual2d::OnDied);
    Listen<OnEnemyPrepAttackEvent>(events, entityId, &EnemyVisual2d::OnPrepAttack);
    Listen<OnEnemyUnspawnEvent>(events, entityId, &EnemyVisual2d::OnUnspawn);
}

void EnemyVisual2d::OnReceiveDamage(const OnEnemyReceiveDamageEvent& damage) {
    // Flash refuses while an earlier flash lasts, which also keeps rapid hits from restarting the
    // TakeDamage animation. A blow that leaves no HP gives neither.
    if (damage.HP > 0 && tint_ && tint_->Flash({1, 0, 0, 1})) animator_->SetTrigger(Trigger::TakeDamage);
}

void EnemyVisual2d::OnDied(const OnEnemyDiedEvent&) {
    animator_->SetTrigger(Trigger::Dead);
}

void EnemyVisual2d::OnUnspawn(const OnEnemyUnspawnEvent&) {
    // Attack checks this after each wait, so a zero keeps it from going on to the next trigger.
    visualHp_ = 0;
}

void EnemyVisual2d::OnPrepAttack(const OnEnemyPrepAttackEvent& attack) {
    // Counts back from the end of the cooldown. With a cooldown of 2, AttackExeTime 0.4 and a
    // ranged attack, swing is 0.7, prepare 1 and execute 0.3: the Attack trigger comes at 1.3,
    // leaving 0.7 for the swing.
    const Fix64 swing = Fix64::FromFloat(model_ ? model_->AttackExeTime + (attack.IsRanged ? 0.3f : 0) : 0);
    const Fix64 prepare = attack.AtkCooldown * Fix64::Half;
    const Fix64 execute = attack.AtkCooldown - swing - prepare;
    lastAttackWaitTime_ = FrameLoop::Current().RealTime() + 0.3;
    // Makes the next walking speed count as a change, so that Sync starts the walk again after the
    // attack.
    lastSpeed_ = 0;
    animator_->SetFloat(AnimationConstants::Speed, 1);
    // The swing takes up half the cooldown or more, so no time is left for waiting and the blow
    // starts at once.
    if (execute <= Fix64::Zero) {
        animator_->SetTrigger(Trigger::Attack);
        return;
    }
    // Tied to life_, so releasing the visual also ends the waits.
    attack_ = engine::CancellationSource({life_.Token()});
    Attack(prepare.ToFloat(), execute.ToFloat(), attack_.Token()).Forget();
}

engine::Task<> EnemyVisual2d::Attack(float prepare, float execute, engine::CancellationToken token) {
    // The previous blow is still showing. Its way back is taken out of the preparation, so the new
    // blow keeps its moment: with prepare 1 and back 0.2, the waits are 0.2 and 0.8.
    if (animator_->CurrentStateHash() == Trigger::Attack) {
        const float back = model_ ? model_->AttackBackTime : 0;
        prepare -= back;
        animator_->SetTrigger(Trigger::FinishAttack);
        co_await engine::Delay(static_cast<double>(back), token);
        if (visualHp_ < 1) co_return;
    }
    animator_->SetTrigger(Trigger::Idle);
    co_await engine::Delay(static_cast<double>(prepare), token);
    if (visualHp_ < 1) co_return;
    animator_->SetTrigger(Trigger::PrepareAttack);
    co_await engine::Delay(static_cast<double>(execute), token);
    if (visualHp_ > 0) animator_->SetTrigger(Trigger::Attack);
}

void EnemyVisual2d::Sync(const EnemySnapshot& me, const Snapshot&, const IQuerySnapshot&, float, bool isLast) {
    visualHp_ = me.HP;
    visualMaxHp_ = me.MaxHP;
    visualDamage_ = me.Damage;
    collisionRadius_ = me.CollisionRadius;
    // After the last snapshot, no waiting attack may go on and no walk starts.
    if (isLast) attack_.Cancel();
    // The dead slow down in the record, but no change of speed makes them walk again.
    if (!isLast && visualHp_ > 0 && !engine::NearlyEqual(me.Speed, lastSpeed_) &&
        FrameLoop::Current().RealTime() > lastAttackWaitTime_) {
        attack_.Cancel();
        lastSpeed_ = me.Speed;
        animator_->SetTrigger(Trigger::Walk);
        const float standard = model_ ? model_->StandardAnimSpeed : 1;
        // A larger model covers more ground with each step, so its legs move slower: speed 3,
        // standard 1.5 and scale 2 give a pace of 1.
        animator_->SetFloat(AnimationConstants::Speed, me.Speed / standard / scale_);
    }
    if (model_) model_.Root().SetPosition(VisualUtils::ToVector3(me.Position));
}

void EnemyVisual2d::SetColorOverlay(engine::Color color) {
    if (tint_) tint_->SetColor(color);
}

void EnemyVisual2d::Attach(engine::Node& child) {
    ModelVisual::Attach(child);
    child.SetScale({1, 1, 1});
}

void EnemyVisual2d::Release() {
    // Comes before the base gives the model back, while the animator's targets are still this
    // visual's own.
    animator_->Reset();
    ModelVisual::Release();
}

}  // namespace battle
