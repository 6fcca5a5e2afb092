/*
 * Two enemy events, subscribed to in Awake, lead to Stop, which clears the moving flag and sets a
 * tick to wait for. Update sets the flag again once that tick has passed. While it is clear, the
 * projectile's next position is its present one, so hit tests see it standing too.
 */
#include "battle/components/projectiles/colliding_wait_projectile_movement.h"

#include <algorithm>

#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/event_bus.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/events/enemy_events.h"

namespace battle {

void CollidingWaitProjectileMovement::Awake() {
    BallisticProjectileMovement::Awake();
    Events().Subscribe<&CollidingWaitProjectileMovement::OnEnemyReceiveHit>(this);
    Events().Subscribe<&CollidingWaitProjectileMovement::OnEnemyAttack>(this);
}

void CollidingWaitProjectileMovement::Update(int tick) {
    // Must come before NextPosition, which reads the flag. With a stop until tick 100, it moves
    // again at 101.
    if (stopUntilTick_ < tick) isMoving_ = true;
    SetPosition(NextPosition());
}

void CollidingWaitProjectileMovement::OnEnemyReceiveHit(const OnEnemyReceiveHitEvent& hit) {
    if (hit.ProjectileId == EntityId()) Stop(hit.AtkCooldown);
}

void CollidingWaitProjectileMovement::OnEnemyAttack(const OnEnemyAttackEvent& attack) {
    if (attack.TargetId == EntityId()) Stop(attack.AtkCooldown);
}

void CollidingWaitProjectileMovement::Stop(Fix64 seconds) {
    isMoving_ = false;
    // A shorter pause never cuts a longer one short.
    stopUntilTick_ = std::max(stopUntilTick_, Tick() + (seconds * Constants::TicksPerSec).ToInt64());
}

void CollidingWaitProjectileMovement::HashState(StateHash& hash) const {
    BallisticProjectileMovement::HashState(hash);
    hash.Add(isMoving_, stopUntilTick_);
}

}  // namespace battle
