#pragma once

#include <cstddef>
#include <memory>
#include <vector>

#include "battle/simulation/core/game_component.h"

namespace battle {

class GameSimulation;
struct EnemyData;
struct PropData;

/// The timetable of a shooter run: places its enemies and props when their time has come.
class HeroTargetSpawnComponent final : public GameComponent {
public:
    explicit HeroTargetSpawnComponent(GameSimulation& simulation);

    void PreGameUpdate(int tick, int tickReal) override;
    void HashState(StateHash& hash) const override;

private:
    struct Entry {
        /// A key can name an enemy, a prop, both or nothing.
        std::shared_ptr<EnemyData> Enemy;
        const PropData* Prop;
        int64_t DelayMs;
        Vec2 Position;
    };

    GameSimulation& simulation_;
    /// In the order of their delays.
    std::vector<Entry> entries_;
    std::size_t next_ = 0;
};

}  // namespace battle
