#pragma once

#include <vector>

#include "battle/simulation/core/game_entity.h"

namespace battle {

class GameSimulation;
class ProjectileComponent;
struct ProjectileData;

/// An ultimate that gathers the hero's earlier shots: all of them that have no hit points are pulled to where it
/// starts, and then end together.
class DorianUltCustomComponent final : public GameComponent {
public:
    DorianUltCustomComponent(const ProjectileData& data, GameSimulation& simulation);

    void Awake() override;
    void GameUpdate(int tick, int tickReal) override;
    void HashState(StateHash& hash) const override;

private:
    struct Pulled {
        ComponentRef<ProjectileComponent> Projectile;
        Vec2 Step;
    };

    const ProjectileData& data_;
    GameSimulation& simulation_;
    std::vector<Pulled, Recycling<Pulled>> pulled_;
    int pullFinalTick_;
};

}  // namespace battle
