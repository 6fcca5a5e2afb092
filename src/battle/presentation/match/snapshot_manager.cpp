/*
 * Records the simulation tick by tick and plays it back with a delay, so that there are normally
 * two finished snapshots to blend between. TakeSnapshot fills the next slot of a ring and queues
 * the events that the taker returns. GetRender blends two neighbouring slots some steps behind the
 * newest, and ConsumeEvents publishes the queued events up to the tick its caller names.
 */
#include "battle/presentation/match/snapshot_manager.h"

#include <cmath>
#include <stdexcept>

#include "battle/components/enemies/enemy_component.h"
#include "battle/components/enemies/enemy_speed_boost_component.h"
#include "battle/components/field/barrier_component.h"
#include "battle/components/heroes/hero_component.h"
#include "battle/components/projectiles/projectile_component.h"
#include "battle/components/props/prop_component.h"
#include "battle/simulation/core/simulation_context.h"

namespace battle {
namespace {

engine::Vec2 ToFloats(Vec2 plane) {
    return {plane.x.ToFloat(), plane.y.ToFloat()};
}

bool IsSprinting(const EnemyComponent& enemy) {
    // Few can, and a field holds hundreds.
    if (!enemy.IsAlive() || !enemy.EnemyData().GetAbility(EnemyAbilityType::SpeedBoost)) return false;
    const auto* boost = enemy.Entity()->GetComponent<EnemySpeedBoostComponent>();
    return boost && boost->IsSprinting();
}

}  // namespace

const std::vector<EventWrapper>& SimulationSnapshotTaker::TakeSnapshot(Snapshot& snapshot) {
    snapshot.Tick = context_.Tick;
    const auto& barriers = context_.Barriers();
    for (std::size_t i = 0; i < barriers.size() && i < snapshot.Barriers.size(); ++i) {
        const BarrierComponent& barrier = *barriers[i];
        // Barriers are overwritten in place and never cleared, because Snapshot::Lerp pairs them
        // by index and relies on their number staying fixed.
        snapshot.Barriers[i] = {barrier.EntityId(), ToFloats(barrier.Position()), barrier.Hp(), barrier.MaxHP()};
    }
    snapshot.Heroes.Clear();
    for (const HeroComponent* hero : context_.Heroes()) {
        snapshot.Heroes.Add({hero->EntityId(), ToFloats(hero->Position()), hero->Energy().ToFloat(),
                             hero->EnergyFullCount(), hero->Cooldown().ToFloat(), hero->HP().Hp, hero->HP().MaxHp});
    }
    snapshot.Enemies.Clear();
    for (const EnemyComponent* enemy : context_.Enemies()) {
        const EnemyStats& stats = enemy->Stats();
        // Whoever seemed to walk there would break off each swing.
        const float speed = enemy->IsAtTarget() ? 0 : enemy->Speed().ToFloat();
        // The values go in by position, so their order must follow the fields of EnemySnapshot.
        // Testing the speed first spares standing enemies the component lookup, and one at its
        // target never counts as sprinting.
        snapshot.Enemies.Add({enemy->EntityId(), ToFloats(enemy->Position()), 0, enemy->Radius().ToFloat(), speed,
                              ToFloats(enemy->Velocity()), enemy->HP().Hp, stats.MaxHP, stats.Damage.ToInt(),
                              speed > 0 && IsSprinting(*enemy)});
    }
    snapshot.Projectiles.Clear();
    for (const ProjectileComponent* shot : context_.Projectiles()) {
        snapshot.Projectiles.Add({shot->EntityId(), ToFloats(shot->Position()), ToFloats(shot->Velocity()),
                                  shot->HP().Hp, shot->HP().MaxHp});
    }
    snapshot.Props.Clear();
    for (const PropComponent* prop : context_.Props()) {
        snapshot.Props.Add({prop->EntityId(), ToFloats(prop->Position()), ToFloats(prop->Velocity()), prop->HP().Hp});
    }
    return context_.EventsPool().Events();
}

SnapshotManager::SnapshotManager(std::unique_ptr<ISnapshotTaker> taker, int barriersCount, float simulationStep,
                                 float /*renderStep*/, int renderLatencyMs)
    : taker_(std::move(taker)),
      renderLatency_(static_cast<float>(renderLatencyMs) / 1000.0f),
      latencySlots_(static_cast<int>(std::ceil(renderLatency_ / simulationStep + 1.0f))),
      interpolated_(static_cast<std::size_t>(barriersCount)) {
    if (renderLatencyMs < 100) throw std::invalid_argument("Render latency should be at least 100ms");
    // At 100 ms and a step of 0.05 s there are 0.1 / 0.05 + 1 = 3 latency slots and 5 in the ring.
    // The two extra ones keep the pair being blended clear of the slot written next.
    ring_.assign(static_cast<std::size_t>(latencySlots_ + 2), Snapshot(static_cast<std::size_t>(barriersCount)));
}

void SnapshotManager::TakeSnapshot() {
    const std::size_t slot = static_cast<std::size_t>(taken_++) % ring_.size();
    const std::vector<EventWrapper>& events = taker_->TakeSnapshot(ring_[slot]);
    events_.insert(events_.end(), events.begin(), events.end());
}

const Snapshot& SnapshotManager::GetRender(float alpha) {
    // With 3 latency slots and 10 snapshots taken, this is 7: the blend runs from snapshot 7 to 8,
    // while 9 is the newest.
    const int first = taken_ - latencySlots_;
    if (first < 0) {
        // Until enough snapshots exist, the first slot is blended with itself, so the picture
        // stands still. The ring can't have wrapped yet, so that slot still holds the start.
        Snapshot::Lerp(ring_[0], ring_[0], 0, interpolated_);
    } else {
        const auto slot = static_cast<std::size_t>(first);
        Snapshot::Lerp(ring_[slot % ring_.size()], ring_[(slot + 1) % ring_.size()], alpha, interpolated_);
    }
    return interpolated_;
}

void SnapshotManager::ConsumeEvents(EventBus& bus, int32_t tick) {
    // This stops at the first later event, so the queue has to be in tick order. With ticks 3, 4
    // and 6 queued, tick 5 publishes two and leaves the last.
    while (next_ < events_.size() && events_[next_].Tick <= tick) {
        // The event is moved out and the position advanced before publishing, so a handler that
        // adds to the queue can't invalidate it, nor can it be published twice.
        const EventWrapper event = std::move(events_[next_++]);
        bus.Publish(event);
    }
    if (next_ == 0) return;
    // Removing the published events in one go shifts the remaining ones only once.
    events_.erase(events_.begin(), events_.begin() + static_cast<std::ptrdiff_t>(next_));
    next_ = 0;
}

}  // namespace battle
