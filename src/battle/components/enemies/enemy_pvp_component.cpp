#include "battle/components/enemies/enemy_pvp_component.h"

#include <algorithm>

#include "battle/components/enemies/enemy_portal_component.h"
#include "battle/components/enemies/enemy_spawning.h"
#include "battle/simulation/core/state_hash.h"

namespace battle {

namespace {

/// Enemies grow with the tangent of their tick / 600, which has its pole at tick 942; from here on they stay as strong
/// as they are.
constexpr int LastGrowthTick = 941;

Fix64 TickMultiplier(int tick) {
    const Fix64 angle = Fix64(std::min(tick, LastGrowthTick)) / 600;
    return 1 + FastSin(angle) / FastCos(angle);
}

}  // namespace

void EnemyPvpComponent::Awake() {
    EnemyComponent::Awake();
    // The hit points were made from the maximum before this; the next copy enters with the raised one.
    Stats().ApplyTickMultiplier(TickMultiplier(AwakeTick()));
}

void EnemyPvpComponent::PreGameUpdate(int tick, int tickReal) {
    EnemyComponent::PreGameUpdate(tick, tickReal);
    if (IsAlive()) return;

    const bool keepsFaction = killer_.HeroFaction == "light" || killer_.HeroFaction == "dark";
    std::shared_ptr<battle::EnemyData> copy = EnemyData().Clone(
        Team() == Team::Home ? Team::Visitor : Team::Home, keepsFaction ? EnemyData().Faction : killer_.HeroFaction);
    const auto& portals = Simulation().EntityPool().EnemyPortals();
    Vec2 position = portals[static_cast<std::size_t>(killer_.HeroSlotId) % portals.size()]->Position();
    if (!EnemyData().IsBoss) position.x += Simulation().Rng().Gen() - Fix64::Half;
    SpawnEnemy(Simulation(), EntityId(), tick, position, std::move(copy));
}

void EnemyPvpComponent::HashState(StateHash& hash) const {
    EnemyComponent::HashState(hash);
    hash.Add(killer_.HeroSlotId, killer_.HeroFaction);
}

}  // namespace battle
