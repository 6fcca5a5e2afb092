#pragma once

#include <cstdint>

#include "battle/simulation/math/vec2.h"

namespace battle {

/// What an enemy walks to and attacks: a barrier, a taunting projectile or a hero of a shooter run.
class IEnemyTarget {
public:
    virtual ~IEnemyTarget() = default;

    /// -1 when there is no target.
    virtual int16_t EntityId() const = 0;
    virtual Vec2 Position() const = 0;
    /// Added to the enemy's attack range.
    virtual Fix64 TargetRadius() const = 0;
    /// Takes the damage of an attack. Barriers and heroes hear of theirs through events instead.
    virtual void ReceiveAttack(int /*damage*/) {}
};

class NullEnemyTarget final : public IEnemyTarget {
public:
    int16_t EntityId() const override { return -1; }
    Vec2 Position() const override { return {}; }
    Fix64 TargetRadius() const override { return 0; }
};

}  // namespace battle
