#pragma once

#include "battle/components/heroes/hero_attack_component.h"

namespace battle {

class HeroShooterComponent;

/// The attack of a hero in a shooter run. The main hero's minions repeat every shot from where they stand.
class HeroShooterAttackComponent final : public HeroAttackComponent {
public:
    using HeroAttackComponent::HeroAttackComponent;

    /// Of the followers, those that have no attack of their own are the minions.
    void SetMinions(const std::vector<ComponentRef<HeroComponent>>& followers);

private:
    void OnAttackEventPublish(AttackType type, int blockIndex, const HeroTargetWrapper& target,
                              const AttackBlockData& block) override;
    bool DoProjectileCast(const std::shared_ptr<ProjectileData>& data, const HeroTargetWrapper& target) override;

    std::vector<ComponentRef<HeroComponent>> minions_;
};

}  // namespace battle
