#pragma once

#include <array>
#include <memory>
#include <vector>

#include "battle/components/enemies/enemy_effect.h"
#include "battle/simulation/core/game_component.h"

namespace battle {

/// The status effects on one enemy, in the order in which they started.
class EnemyEffectComponent final : public GameComponent {
public:
    explicit EnemyEffectComponent(const EnemyComponent& enemy) : enemy_(enemy) {}

    void AddEffect(std::unique_ptr<EnemyEffect> effect);
    bool HasEffect(AttackEffectType type) const { return counts_[static_cast<std::size_t>(type)] > 0; }
    /// Whether an effect keeps the enemy from walking and attacking.
    bool IsHeld() const {
        return HasEffect(AttackEffectType::Stun) || HasEffect(AttackEffectType::Freeze) ||
               HasEffect(AttackEffectType::Paralyze);
    }
    void StopAll();

    void GameUpdate(int tick, int tickReal) override;
    void HashState(StateHash& hash) const override;

private:
    void Stop(std::size_t index, int tick);

    const EnemyComponent& enemy_;
    std::array<int, static_cast<std::size_t>(AttackEffectType::Taunt) + 1> counts_{};
    std::vector<std::unique_ptr<EnemyEffect>, Recycling<std::unique_ptr<EnemyEffect>>> effects_;
};

}  // namespace battle
