/*
 * Gives an enemy one sprint: Awake draws a trigger row, GameUpdate applies the boost once the
 * enemy has come down to it, and after a fixed number of ticks takes it back and disables the
 * component.
 */
#include "battle/components/enemies/enemy_speed_boost_component.h"

#include "battle/components/enemies/enemy_component.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/core/state_hash.h"

namespace battle {

void EnemySpeedBoostComponent::Awake() {
    const Fix64 top = enemy_.Position().y;
    const Fix64 bottom = enemy_.MinPositionY();
    // With top 10 and bottom -2 the draw centres on 4 with a deviation of 3; the clamp keeps
    // outliers on the enemy's path.
    triggerBoostY_ = Clamp(simulation_.Rng().GenNormal((bottom + top) / 2, (top - bottom) / 4), bottom, top);
}

void EnemySpeedBoostComponent::GameUpdate(int tick, int /*tickReal*/) {
    if (!hasTriggerBoost_) {
        if (enemy_.Position().y > triggerBoostY_) return;
        hasTriggerBoost_ = true;
        boost_.Apply(enemy_.Stats().Speed);
        endBoostTick_ = tick + Constants::EnemySpeedBoostDuration;
    }
    if (tick >= endBoostTick_) {
        boost_.Revert(enemy_.Stats().Speed);
        SetEnabled(false);
    }
}

void EnemySpeedBoostComponent::HashState(StateHash& hash) const {
    hash.Add(triggerBoostY_, hasTriggerBoost_, endBoostTick_);
}

}  // namespace battle
