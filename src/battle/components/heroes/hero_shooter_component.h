#pragma once

#include "battle/components/heroes/hero_component.h"
#include "battle/simulation/core/enemy_target.h"

namespace battle {

struct OnEnemyAttackHeroEvent;

/// A hero of a shooter run: enemies hurt it directly, and it leaves when it is dead.
class HeroShooterComponent final : public HeroComponent, public IEnemyTarget {
public:
    using HeroComponent::HeroComponent;

    int16_t EntityId() const override { return GameComponent::EntityId(); }
    Vec2 Position() const override { return GameComponent::Position(); }
    Fix64 TargetRadius() const override { return Stats().Radius; }

    void Awake() override;
    void PreGameUpdate(int tick, int tickReal) override;

private:
    void OnEnemyAttackHero(const OnEnemyAttackHeroEvent& attack);
};

}  // namespace battle
