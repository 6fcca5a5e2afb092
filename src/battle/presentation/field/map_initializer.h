#pragma once

#include <string>
#include <vector>

#include "battle/presentation/pools/instance_pool.h"
#include "engine/scene/node.h"

namespace battle {

struct SimulationData;

/// Dresses a battlefield for the match that is about to run. A battle's scene has one, under the tag "MapInitializer".
class IMapInitializer : public engine::Component {
public:
    static constexpr const char* Tag = "MapInitializer";

    virtual void Setup(const SimulationData& simulationData) = 0;
    virtual void MatchEnded() = 0;
};

/// Puts the enemies' portals on a field.
class MapInitializer final : public IMapInitializer {
public:
    /// Stands at the middle portal; the second one only where there is no other team.
    InstanceTemplate OverlayTemplate, NormalOverlayTemplate;
    InstanceTemplate EnemiesSpawnTemplate, EnemiesBossSpawnTemplate;
    engine::Ref<engine::Node> RootTiles;

    void Setup(const SimulationData& simulationData) override;
    void MatchEnded() override {}
};

/// A piece of the shooter's road.
class MapShooterTile final : public engine::Component {
public:
    void MoveZ(float displacement);
    void SetPosition(engine::Vec3 position) { Owner().SetWorldPosition(position); }
};

/// Rolls an endless road towards the player for as long as the match runs.
class MapShooterInitializer final : public IMapInitializer {
public:
    /// The nearest first; at least two.
    std::vector<engine::Ref<MapShooterTile>> Tiles;
    /// The length of a tile.
    float RoadTileOffset = 5;

    void Setup(const SimulationData& simulationData) override;
    void MatchEnded() override { moveSpeed_ = 0; }
    void OnUpdate() override;

private:
    /// Units a second.
    float moveSpeed_ = 0;
    float displacement_ = 0;
};

}  // namespace battle
