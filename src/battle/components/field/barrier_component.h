#pragma once

#include <memory>
#include <vector>

#include "battle/simulation/core/enemy_target.h"
#include "battle/simulation/core/game_component.h"
#include "battle/simulation/data/field_data.h"

namespace battle {

struct HeroStats;
struct OnEnemyAttackEvent;

/// The base that a team defends. Its heroes' hit points are part of its own; healing can lift it to twice its maximum,
/// and what lies above the maximum drains away.
class BarrierComponent final : public GameComponent, public IEnemyTarget {
public:
    BarrierComponent(const battle::BarrierData& data, std::vector<std::shared_ptr<HeroStats>> heroStats);

    const battle::BarrierData& BarrierData() const { return data_; }
    battle::Team Team() const { return data_.Team; }

    int16_t EntityId() const override { return GameComponent::EntityId(); }
    Vec2 Position() const override { return GameComponent::Position(); }
    Fix64 TargetRadius() const override { return 0; }

    int Hp() const { return hitPoints_; }
    /// Follows the heroes' stats.
    int MaxHP() const;
    /// The share of the maximum, 1 when unhurt.
    Fix64 HpPercent() const;
    /// What lies above the maximum.
    int OverHp() const;

    void IncreaseHp(int amount);
    /// Heals by a share of the maximum.
    void IncreaseHpPercent(Fix64 share);
    void DecreaseHp(int amount);
    /// Each shield takes one hit. Hits without a shield leave a deficit that later shields make up first.
    void AddShieldCount(int count);

    void Awake() override;
    void PreGameUpdate(int tick, int tickReal) override;
    void HashState(StateHash& hash) const override;

private:
    void OnEnemyAttack(const OnEnemyAttackEvent& attack);

    const battle::BarrierData& data_;
    std::vector<std::shared_ptr<HeroStats>> heroStats_;
    int hitPoints_;
    int64_t shieldCount_ = 0;
};

}  // namespace battle
