#pragma once

#include "battle/components/enemies/enemy_component.h"

namespace battle {

/// An enemy of a PvP match: the later it enters the stronger it is, and when it dies a copy of it goes to the other
/// team, through the portal of the hero that killed it.
class EnemyPvpComponent final : public EnemyComponent {
public:
    using EnemyComponent::EnemyComponent;

    void Awake() override;
    void PreGameUpdate(int tick, int tickReal) override;
    void HashState(StateHash& hash) const override;

private:
    void OnEnemyDied(const DamageSource& source) override { killer_ = source; }

    DamageSource killer_;
};

}  // namespace battle
