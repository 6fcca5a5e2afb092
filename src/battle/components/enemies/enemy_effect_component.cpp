/*
 * Owns an enemy's running effects and keeps a count per type beside them, so that HasEffect needs
 * no search. AddEffect and Stop must change list and counts together.
 */
#include "battle/components/enemies/enemy_effect_component.h"

#include "battle/components/enemies/enemy_component.h"
#include "battle/simulation/core/state_hash.h"

namespace battle {

void EnemyEffectComponent::AddEffect(std::unique_ptr<EnemyEffect> effect) {
    EnemyEffect& started = *effects_.emplace_back(std::move(effect));
    ++counts_[static_cast<std::size_t>(started.Type())];
    started.Start(Tick());
}

void EnemyEffectComponent::GameUpdate(int tick, int /*tickReal*/) {
    // The index advances only past an effect that stays, because Stop erases and the next one
    // moves into its place.
    for (std::size_t i = 0; i < effects_.size();) {
        if (enemy_.IsAlive() && !effects_[i]->ShouldStop(tick)) {
            effects_[i++]->Update(tick);
        } else {
            Stop(i, tick);
        }
    }
    // An update may itself kill the enemy, after earlier effects in the list were already passed
    // as still running.
    if (!enemy_.IsAlive()) StopAll();
}

void EnemyEffectComponent::StopAll() {
    while (!effects_.empty()) Stop(0, Tick());
}

void EnemyEffectComponent::Stop(std::size_t index, int tick) {
    const std::unique_ptr<EnemyEffect> stopped = std::move(effects_[index]);
    stopped->Stop(tick);
    --counts_[static_cast<std::size_t>(stopped->Type())];
    effects_.erase(effects_.begin() + static_cast<std::ptrdiff_t>(index));
}

void EnemyEffectComponent::HashState(StateHash& hash) const {
    for (const auto& effect : effects_) effect->HashState(hash);
}

}  // namespace battle
