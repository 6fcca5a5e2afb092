/*
 * Deals a fixed amount of damage to an enemy at intervals while it is updated; the amount is
 * worked out once, on creation.
 */
#include "battle/components/enemies/damage_enemy_effect.h"

#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/state_hash.h"

namespace battle {

DamageEnemyEffect::DamageEnemyEffect(EnemyComponent& enemy, const AttackEffectData& data, EffectFactors factors,
                                     const DamageSource& source, Fix64 projectileDamage)
    : EnemyEffect(enemy, data, factors), source_(source), damage_(EffectValue() * projectileDamage) {}

void DamageEnemyEffect::Update(int tick) {
    // Starting from the lowest int makes the first update hit at once. Adding a cooldown to it
    // can't overflow, while subtracting it from `tick` would.
    if (tick < lastCycleTick_ + Constants::EnemyEffectDamageCooldown.ToInt()) return;
    lastCycleTick_ = tick;
    Enemy().TakeDamage(damage_, source_, 1, 1, true);
}

void DamageEnemyEffect::HashState(StateHash& hash) const {
    EnemyEffect::HashState(hash);
    hash.Add(damage_, lastCycleTick_);
}

}  // namespace battle
