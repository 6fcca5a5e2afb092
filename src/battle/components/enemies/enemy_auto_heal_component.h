#pragma once

#include "battle/components/stat_change.h"
#include "battle/simulation/core/game_component.h"

namespace battle {

class EnemyComponent;
struct OnEnemyUnspawnEvent;

/// Once the enemy is hurt badly enough it stands still and heals half of its hit points, a tenth every second.
class EnemyAutoHealComponent final : public GameComponent {
public:
    /// Starts below `autoHealPercent` of the hit points.
    EnemyAutoHealComponent(EnemyComponent& enemy, int autoHealPercent);

    void GameUpdate(int tick, int tickReal) override;
    void HashState(StateHash& hash) const override;

private:
    void OnUnspawn(const OnEnemyUnspawnEvent&) { PublishStop(); }
    void PublishStop();

    EnemyComponent& enemy_;
    int autoHealPercent_;
    int64_t healAmount_;
    bool healActive_ = false;
    int startTick_ = 0;
    int lastHealTick_ = 0;
};

}  // namespace battle
