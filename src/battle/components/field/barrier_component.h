#pragma once

#include <memory>
#include <vector>

#include "battle/simulation/core/actors.h"
#include "battle/simulation/core/enemy_target.h"

namespace battle {

struct HeroStats;
struct OnEnemyAttackEvent;

/// The base that a team defends. Its heroes' hit points are part of its own; healing can lift it to twice its maximum,
/// and what lies above the maximum drains away.
class BarrierComponent final : public BarrierActor, public IEnemyTarget {
public:
    BarrierComponent(const battle::BarrierData& data, std::vector<std::shared_ptr<HeroStats>> heroStats);

    int16_t EntityId() const override { return GameComponent::EntityId(); }
    Vec2 Position() const override { return GameComponent::Position(); }
    Fix64 TargetRadius() const override { return 0; }

    int Hp() const override { return hitPoints_; }
    /// Follows the heroes' stats.
    int MaxHP() const;
    Fix64 HpPercent() const override;
    /// What lies above the maximum.
    int OverHp() const;

    void IncreaseHp(int amount);
    void IncreaseHpPercent(Fix64 share) override;
    void DecreaseHp(int amount);
    /// Each shield takes one hit. Hits without a shield leave a deficit that later shields make up first.
    void AddShieldCount(int count);

    void Awake() override;
    void PreGameUpdate(int tick, int tickReal) override;
    void HashState(StateHash& hash) const override;

private:
    void OnEnemyAttack(const OnEnemyAttackEvent& attack);

    std::vector<std::shared_ptr<HeroStats>> heroStats_;
    int hitPoints_;
    int64_t shieldCount_ = 0;
};

}  // namespace battle
