#pragma once

#include "battle/components/enemies/enemy_effect.h"
#include "battle/simulation/core/game_entity.h"

namespace battle {

class ProjectileComponent;

/// Makes the enemy attack the projectile that hit it, as long as that one lives and stands in the enemy's way.
class TauntEnemyEffect final : public EnemyEffect {
public:
    TauntEnemyEffect(EnemyComponent& enemy, const AttackEffectData& data, EffectFactors factors,
                     ProjectileComponent& taunter);

    bool ShouldStop(int tick) const override;
    void HashState(StateHash& hash) const override;

private:
    void StartInternal(int tick) override;
    void StopInternal(int tick) override;
    bool WillMeetTaunter() const;

    ComponentRef<ProjectileComponent> taunter_;
    bool willEnemyAttack_;
};

}  // namespace battle
