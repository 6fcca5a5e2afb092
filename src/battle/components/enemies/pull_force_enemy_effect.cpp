/*
 * Splits one pull towards a point into equal forces over several cycles. The start works out
 * direction and strength once, so later cycles don't follow the enemy's new position.
 */
#include "battle/components/enemies/pull_force_enemy_effect.h"

#include "battle/components/enemies/enemy_component.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/state_hash.h"

namespace battle {

PullForceEnemyEffect::PullForceEnemyEffect(EnemyComponent& enemy, const AttackEffectData& data, EffectFactors factors,
                                           Vec2 origin, Fix64 diameter)
    : EnemyEffect(enemy, data, factors), origin_(origin), radius_(diameter / 2) {}

void PullForceEnemyEffect::StartInternal(int tick) {
    const Fix64 scale = Enemy().EnemyData().Scale;
    // Returning here avoids dividing by zero and leaves no cycles, so ShouldStop is true at once.
    if (radius_ == Fix64::Zero || scale == Fix64::Zero) return;

    const auto [direction, distance] = (origin_ - Enemy().Position()).NormalizedPair();
    const Fix64 share = Clamp01(distance / radius_);
    // Keeps the total force 0.2 short of the distance: with radius 2 and distance 1 the strength
    // is at most 0.4, a total of 0.8.
    const Fix64 limit = Max(share - Fix64(2) / 10 / radius_, 0);
    const Fix64 strength = Min(Fix64(100) / 900 * EffectValue() * (1 - share) / scale, limit);
    cycles_ = Constants::ProjectileCycleCooldown;
    forcePerCycle_ = direction * strength * radius_ / cycles_;
    Update(tick);
}

void PullForceEnemyEffect::Update(int /*tick*/) {
    // An invincible enemy uses up no cycle.
    if (!Enemy().IsAlive() || Enemy().IsInvincible()) return;
    Enemy().ApplyForce(forcePerCycle_);
    --cycles_;
}

bool PullForceEnemyEffect::ShouldStop(int /*tick*/) const {
    return cycles_ == 0;
}

void PullForceEnemyEffect::HashState(StateHash& hash) const {
    EnemyEffect::HashState(hash);
    hash.Add(forcePerCycle_, cycles_);
}

}  // namespace battle
