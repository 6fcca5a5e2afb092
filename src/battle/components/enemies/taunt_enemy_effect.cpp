/*
 * Decides at construction whether the enemy's way leads into the taunting projectile, and if so
 * makes that projectile an override target until the effect stops. One flag carries the decision
 * through: when it is false nothing is added, nothing is removed and the effect ends.
 */
#include "battle/components/enemies/taunt_enemy_effect.h"

#include "battle/components/enemies/enemy_component.h"
#include "battle/components/projectiles/projectile_component.h"
#include "battle/simulation/core/state_hash.h"

namespace battle {

TauntEnemyEffect::TauntEnemyEffect(EnemyComponent& enemy, const AttackEffectData& data, EffectFactors factors,
                                   ProjectileComponent& taunter)
    : EnemyEffect(enemy, data, factors), taunter_(&taunter), willEnemyAttack_(WillMeetTaunter()) {}

bool TauntEnemyEffect::WillMeetTaunter() const {
    const Vec2 enemy = Enemy().Position();
    const Vec2 taunter = taunter_->Position();
    // An enemy below the taunter has already passed it.
    if (enemy.y < taunter.y) return false;

    // A zigzagging enemy is somewhere else when it reaches the taunter's row.
    Fix64 x = enemy.x;
    if (const Vec2 walk = Enemy().Velocity(); Enemy().EnemyData().PathType == EnemyPathType::Zigzag) {
        // From (0, 10) with velocity (1, -2), a taunter at row 4 is reached after 3 time units, at
        // x = 3.
        x += (taunter.y - enemy.y) / walk.y * walk.x;
    }
    const Fix64 halfWidth = taunter_->Data().ShapeValue / 2;
    const Fix64 radius = Enemy().Radius();
    return x - radius <= taunter.x + halfWidth && x + radius >= taunter.x - halfWidth;
}

void TauntEnemyEffect::StartInternal(int /*tick*/) {
    // A refused target clears the flag, so StopInternal won't remove a target this effect didn't
    // add.
    if (willEnemyAttack_) willEnemyAttack_ = Enemy().AddOverrideTarget(taunter_.Get());
}

void TauntEnemyEffect::StopInternal(int /*tick*/) {
    if (willEnemyAttack_) Enemy().RemoveOverrideTarget(taunter_->EntityId());
}

bool TauntEnemyEffect::ShouldStop(int tick) const {
    return EnemyEffect::ShouldStop(tick) || !willEnemyAttack_ || !taunter_->IsAlive();
}

void TauntEnemyEffect::HashState(StateHash& hash) const {
    EnemyEffect::HashState(hash);
    hash.Add(taunter_->EntityId(), willEnemyAttack_);
}

}  // namespace battle
