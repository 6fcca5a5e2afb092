#pragma once

#include "battle/components/enemies/enemy_component.h"
#include "battle/components/enemies/enemy_effect.h"

namespace battle {

/// Pushes the enemy up the field, away from the barrier.
class KnockbackEnemyEffect final : public EnemyEffect {
public:
    using EnemyEffect::EnemyEffect;

private:
    void StartInternal(int /*tick*/) override { Enemy().ApplyForce({0, EffectValue()}); }
};

}  // namespace battle
