#pragma once

#include <limits>

#include "battle/components/enemies/enemy_component.h"
#include "battle/components/enemies/enemy_effect.h"

namespace battle {

/// Burns and poisons: a share of the projectile's damage every few ticks.
class DamageEnemyEffect final : public EnemyEffect {
public:
    DamageEnemyEffect(EnemyComponent& enemy, const AttackEffectData& data, EffectFactors factors,
                      const DamageSource& source, Fix64 projectileDamage);

    void Update(int tick) override;
    void HashState(StateHash& hash) const override;

private:
    DamageSource source_;
    Fix64 damage_;
    int lastCycleTick_ = std::numeric_limits<int>::min();
};

}  // namespace battle
