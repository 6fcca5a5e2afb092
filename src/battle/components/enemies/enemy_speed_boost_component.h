/*
 * Declares a one-time speed boost whose progress is held in a trigger flag, an end tick and the
 * component's enabled state.
 */
#pragma once

#include "battle/components/stat_change.h"
#include "battle/simulation/core/game_component.h"

namespace battle {

class EnemyComponent;
class GameSimulation;

/// Makes the enemy faster for a while, once, somewhere on its way down.
class EnemySpeedBoostComponent final : public GameComponent {
public:
    // The percentage becomes a share, so 50 is stored as 0.5.
    EnemySpeedBoostComponent(EnemyComponent& enemy, GameSimulation& simulation, Fix64 boostPercent)
        : enemy_(enemy), simulation_(simulation), boost_{.Percent = boostPercent / 100} {}

    // The flag stays set after the sprint; being disabled is what marks it as over.
    bool IsSprinting() const { return hasTriggerBoost_ && Enabled(); }

    void Awake() override;
    void GameUpdate(int tick, int tickReal) override;
    void HashState(StateHash& hash) const override;

private:
    EnemyComponent& enemy_;
    GameSimulation& simulation_;
    StatChange boost_;
    Fix64 triggerBoostY_;
    bool hasTriggerBoost_ = false;
    int endBoostTick_ = 0;
};

}  // namespace battle
