/*
 * Prepares a built scene for its match and keeps a shooter's road moving. MapInitializer places
 * portals and overlays once, in Setup, from the templates it was given. MapShooterInitializer
 * moves its tiles in each update and sends the foremost to the far end when a tile's length has
 * passed, so Tiles must stay sorted by z.
 */
#include "battle/presentation/field/map_initializer.h"

#include <algorithm>
#include <array>

#include "battle/presentation/visuals/visual_utils.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/data/enemy_data.h"
#include "battle/simulation/data/simulation_data.h"
#include "engine/core/frame_loop.h"

namespace battle {
namespace {

// A sample without enemy data doesn't count as a boss.
bool ReleasesBoss(const EnemyPortalData& portal) {
    return std::any_of(portal.Samples.begin(), portal.Samples.end(), [](const EnemySampleData& sample) {
        return sample.HomeEnemyData && sample.HomeEnemyData->IsBoss;
    });
}

}  // namespace

void MapInitializer::Setup(const SimulationData& simulationData) {
    const bool pvp = simulationData.IsVisitorsEnabled;
    const auto portals = Constants::GetEnemyPortals(pvp);
    const auto place = [this](const InstanceTemplate& what, Vec2 position) {
        engine::Node& node = RootTiles->AddChild(what.Name);
        node.SetPosition(VisualUtils::ToVector3(position));
        if (what.Build) what.Build(node);
    };
    for (std::size_t i = 0; i < portals.size(); ++i) {
        const auto& data = simulationData.EnemyPortalsData;
        const bool boss = !pvp && i < data.size() && ReleasesBoss(data[i]);
        place(boss ? EnemiesBossSpawnTemplate : EnemiesSpawnTemplate, portals[i]);
    }
    // With three portals this is the one at index 1.
    const Vec2 middle = portals[portals.size() / 2];
    place(OverlayTemplate, middle);
    if (!pvp) place(NormalOverlayTemplate, middle);
}

void MapShooterTile::MoveZ(float displacement) {
    Owner().SetWorldPosition(Owner().WorldPosition() + engine::Vec3(0, 0, displacement));
}

void MapShooterInitializer::Setup(const SimulationData&) {
    moveSpeed_ = 1.16f;
    displacement_ = 0;
}

void MapShooterInitializer::OnUpdate() {
    const float step = moveSpeed_ * engine::FrameLoop::Current().DeltaTime();
    if (step == 0 || Tiles.empty()) return;
    displacement_ -= step;
    for (const engine::Ref<MapShooterTile>& tile : Tiles) {
        if (tile) tile->MoveZ(-step);
    }
    if (displacement_ >= -RoadTileOffset) return;
    // Adding the length instead of setting zero keeps the overshoot: -5.02 becomes -0.02, so the
    // rhythm doesn't drift. At most one tile moves in an update.
    displacement_ += RoadTileOffset;
    const float last = Tiles.back()->Owner().WorldPosition().z;
    Tiles.front()->SetPosition({0, 0, last + RoadTileOffset});
    std::rotate(Tiles.begin(), Tiles.begin() + 1, Tiles.end());
}

}  // namespace battle
