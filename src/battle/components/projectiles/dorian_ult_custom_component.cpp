/*
 * Collects matching projectiles once in Awake and gives each a constant step towards this entity's
 * position at that moment. GameUpdate adds those steps until the final tick has passed, then
 * disables the component and schedules the removal of everything it pulled.
 */
#include "battle/components/projectiles/dorian_ult_custom_component.h"

#include "battle/components/projectiles/projectile_component.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/core/state_hash.h"

namespace battle {

namespace {

constexpr int PullDurationTicks = (Constants::TicksPerSec * 60 / 100).ToInt();

}  // namespace

DorianUltCustomComponent::DorianUltCustomComponent(const ProjectileData& data, GameSimulation& simulation)
    : data_(data), simulation_(simulation), pullFinalTick_(simulation.Tick() + PullDurationTicks) {}

void DorianUltCustomComponent::Awake() {
    for (ProjectileComponent* projectile : simulation_.EntityPool().ProjectileComponents()) {
        // IsAlive here means hit points left, so projectiles that enemies can still wear down are
        // spared.
        if (projectile->Data().OwnerId != data_.OwnerId || projectile->IsAlive()) continue;
        // The step is a fixed share of the distance: over 18 ticks, a projectile 9 units away is
        // shifted by 0.5 per tick.
        pulled_.push_back({projectile, (Position() - projectile->Position()) / PullDurationTicks});
    }
}

void DorianUltCustomComponent::GameUpdate(int tick, int /*tickReal*/) {
    if (tick <= pullFinalTick_) {
        for (const Pulled& pulled : pulled_) {
            pulled.Projectile->SetPosition(pulled.Projectile->Position() + pulled.Step);
        }
        return;
    }
    SetEnabled(false);
    for (const Pulled& pulled : pulled_) pulled.Projectile->ScheduleRemoval();
    pulled_.clear();
}

void DorianUltCustomComponent::HashState(StateHash& hash) const {
    hash.Add(pullFinalTick_);
    for (const Pulled& pulled : pulled_) hash.Add(pulled.Projectile->EntityId(), pulled.Step);
}

}  // namespace battle
