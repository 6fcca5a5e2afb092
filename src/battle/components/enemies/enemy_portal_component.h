#pragma once

#include <vector>

#include "battle/simulation/core/game_component.h"
#include "battle/simulation/data/field_data.h"

namespace battle {

class GameSimulation;

/// Sends out the enemies of each wave on their timetable. In a match with visitors every spawn brings the same enemy
/// to both fields.
class EnemyPortalComponent final : public GameComponent {
public:
    EnemyPortalComponent(const EnemyPortalData& data, GameSimulation& simulation)
        : data_(data), simulation_(simulation) {}

    bool IsDeployingWave() const { return !running_.empty(); }
    /// Replaces a wave that is still being sent out.
    void DeployWave(int wave);

    void PreGameUpdate(int tick, int tickReal) override;
    void HashState(StateHash& hash) const override;

private:
    /// One line of the timetable that is being carried out.
    struct RunningSample {
        const EnemySampleData* Sample;
        int64_t FirstSpawnTick;
        int64_t NextSpawnTick;
        int SpawnCount;
    };

    void Update(RunningSample& running, int tick);

    const EnemyPortalData& data_;
    GameSimulation& simulation_;
    std::vector<RunningSample> running_;
};

}  // namespace battle
