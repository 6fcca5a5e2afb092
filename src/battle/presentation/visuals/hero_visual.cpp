/*
 * Shows a hero by its snapshots and starts its attack animation from events. Bind stores the
 * starting place and picks the animator. After that, Sync copies the numbers and places the model,
 * unless the player controls it: then the place is the starting point plus the last displacement.
 */
#include "battle/presentation/visuals/hero_visual.h"

#include "battle/presentation/visuals/animation_constants.h"
#include "battle/presentation/visuals/visual_utils.h"
#include "battle/simulation/events/hero_events.h"
#include "engine/motion/animator.h"
#include "engine/motion/world_figure.h"

namespace battle {

void HeroVisual2d::Bind(IEventSub& futureEvents, int16_t entityId, std::string_view heroName, std::string heroKey,
                        battle::Team team, int64_t maxHP, engine::Vec3 initialPosition) {
    entityId_ = entityId;
    // Without a space, find gives npos and substr keeps the whole name.
    heroName_ = heroName.substr(0, heroName.find(' '));
    heroKey_ = std::move(heroKey);
    team_ = team;
    initialPosition_ = initialPosition;
    // Full HP until the first Sync brings the real numbers.
    visualHp_ = visualMaxHp_ = maxHP;
    if (model_->Controller)
        animator_ = std::make_unique<AnimatorVisualAnimator>(*model_->Controller, model_->Body.Get());
    else
        animator_ = std::make_unique<TweenerVisualAnimator>(*model_->Body);
    Listen<OnAttackEvent>(futureEvents, entityId, &HeroVisual2d::OnAttack);
}

void HeroVisual2d::OnAttack(const OnAttackEvent& attack) {
    // The later steps of a chain belong to the same movement.
    if (attack.IsFirstChainBlock) animator_->SetTrigger(AnimationConstants::HeroHashesTrigger::Attack);
}

engine::Vec3 HeroVisual2d::HandPosition() const {
    // The figure's "hand" point is in the mesh's space, hence ToWorld. Without a mesh or figure,
    // the base class answers.
    auto* const figure = model_ && model_->Mesh ? model_->Mesh->Get<engine::WorldFigure>() : nullptr;
    return figure ? model_->Mesh->ToWorld(engine::Vec3(figure->Player().Point("hand"))) : ModelVisual::HandPosition();
}

void HeroVisual2d::Sync(const HeroSnapshot& me, const Snapshot&, const IQuerySnapshot&, float, bool) {
    if (model_) {
        // Taking the recorded position here would undo what SetDisplacement has done.
        model_.Root().SetPosition(IsPlayerControllable() ? initialPosition_ + lastDisplacement_
                                                         : VisualUtils::ToVector3(me.Position));
    }
    visualHp_ = me.HP;
    visualMaxHp_ = me.MaxHP;
    energy_ = me.Energy;
    energyFullCount_ = me.EnergyFullCount;
    cooldown_ = me.Cooldown;
}

void HeroVisual2d::SetDisplacement(float dx, float dy) {
    if (!model_) return;
    // Measured from the starting place, not from the last call, with dy going to z. From (2, 0,
    // 1), a displacement of (0.5, 1) leads to (2.5, 0, 2), and (0, 0) leads back.
    lastDisplacement_ = {dx, 0, dy};
    model_.Root().SetPosition(initialPosition_ + lastDisplacement_);
}

}  // namespace battle
