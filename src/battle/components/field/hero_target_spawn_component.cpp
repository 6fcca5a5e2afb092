/*
 * Builds a sorted timetable of enemies and props from the match data, then walks through it once
 * as ticks pass. Lookups and delay corrections happen in the constructor, which leaves the index
 * of the next entry as the only state that changes during play.
 */
#include "battle/components/field/hero_target_spawn_component.h"

#include <algorithm>

#include "battle/components/enemies/enemy_spawning.h"
#include "battle/components/props/prop_component.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/data/simulation_data.h"
#include "battle/simulation/events/prop_events.h"

namespace battle {

HeroTargetSpawnComponent::HeroTargetSpawnComponent(GameSimulation& simulation) : simulation_(simulation) {
    const SimulationData& data = simulation.SimulationData();
    for (const HeroTargetSpawnData& spawn : data.HeroTargetSpawnsData) {
        const auto enemy = std::ranges::find(data.EnemiesData, spawn.TargetKey, [](const auto& e) { return e->Id; });
        const auto prop = std::ranges::find(data.PropsData, spawn.TargetKey, &PropData::PropKey);
        // The prop pointer refers into the simulation's data, which must outlive this component
        // and keep its props in place.
        Entry entry{.Enemy = enemy == data.EnemiesData.end() ? nullptr : *enemy,
                    .Prop = prop == data.PropsData.end() ? nullptr : &*prop,
                    .DelayMs = spawn.SpawnDelay,
                    .Position = {spawn.SpawnPosX, spawn.SpawnPosY}};

        // What would start beyond the farthest row enters there when it would have reached it.
        constexpr Fix64 farthest = Constants::ShooterFarthestY;
        // When a key names both, the enemy's speed sets the delay for the two of them.
        const Fix64 speed = entry.Enemy ? entry.Enemy->Stats.Speed.Value() : entry.Prop ? entry.Prop->Speed : 1;
        if (entry.Position.y >= farthest && speed != Fix64::Zero) {
            // Starting 6 units beyond the row at speed 2 adds 3000 ms. A speed of zero would never
            // arrive, so such an entry keeps its place.
            entry.DelayMs += (1000 * (entry.Position.y - farthest) / speed).ToInt();
            entry.Position.y = farthest;
        }
        entries_.push_back(std::move(entry));
    }
    // Sorting has to follow the corrections above, and being stable it spawns entries with equal
    // delays in the order of the data.
    std::ranges::stable_sort(entries_, {}, &Entry::DelayMs);
}

void HeroTargetSpawnComponent::PreGameUpdate(int tick, int /*tickReal*/) {
    for (; next_ < entries_.size(); ++next_) {
        const Entry& entry = entries_[next_];
        // Multiplying both sides avoids rounding: at 30 ticks per second a delay of 500 ms is due
        // at tick 15. As the entries are sorted, the first one not yet due ends the walk.
        if (int64_t{tick} * 1000 < entry.DelayMs * Constants::TicksPerSec.ToInt()) return;

        // All enemies of one key share their stats: what slows one slows all.
        if (entry.Enemy) SpawnEnemy(simulation_, EntityId(), tick, entry.Position, entry.Enemy);
        // An entry is passed even if the field had no room for its enemy; it isn't tried again.
        if (!entry.Prop) continue;
        if (const PropComponent* prop = simulation_.EntityPool().SpawnProp(entry.Position, *entry.Prop)) {
            Events().Publish(EntityId(), tick,
                             OnPropSpawnedEvent{.EntityId = prop->EntityId(),
                                                .Team = Team::Home,
                                                .AssetKey = entry.Prop->AssetKey,
                                                .InitialPosition = entry.Position});
        }
    }
}

void HeroTargetSpawnComponent::HashState(StateHash& hash) const {
    hash.Add(next_);
}

}  // namespace battle
