#pragma once

#include "battle/components/projectiles/ballistic_projectile_movement.h"

namespace battle {

struct OnEnemyAttackEvent;
struct OnEnemyReceiveHitEvent;

/// Pauses whenever it hits an enemy or is attacked by one, for as long as that enemy's attacks take.
class CollidingWaitProjectileMovement final : public BallisticProjectileMovement {
public:
    using BallisticProjectileMovement::BallisticProjectileMovement;

    Vec2 VelocityNormalized() const override { return isMoving_ ? Direction() : Vec2(); }
    Vec2 NextPosition() const override { return isMoving_ ? Position() + Velocity() : Position(); }
    void Update(int tick) override;

    void Awake() override;
    void HashState(StateHash& hash) const override;

private:
    void OnEnemyReceiveHit(const OnEnemyReceiveHitEvent& hit);
    void OnEnemyAttack(const OnEnemyAttackEvent& attack);
    void Stop(Fix64 seconds);

    bool isMoving_ = true;
    int64_t stopUntilTick_ = 0;
};

}  // namespace battle
