#pragma once

#include "battle/components/enemies/enemy_component.h"

namespace battle {

class HeroShooterComponent;
struct OnMatchEndEvent;

/// An enemy of a shooter run. It comes down the field, steers at the main hero, hurts the group when it touches a hero
/// and dies of it, as it does when it gets past the group or the run is won.
class EnemyShooterComponent final : public EnemyComponent {
public:
    EnemyShooterComponent(std::shared_ptr<battle::EnemyData> data, GameSimulation& simulation);

    Fix64 MinPositionY() const override;

    void Awake() override;

private:
    void UpdatePosition() override;
    void HandleEnemyAttack(int tick) override;
    void OnMatchEnd(const OnMatchEndEvent& end);
    /// Dies without a wound; the main hero gets the kill.
    void Die();

    HeroShooterComponent& mainHero_;
};

}  // namespace battle
