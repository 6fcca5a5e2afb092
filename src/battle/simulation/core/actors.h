#pragma once

#include <cstdint>
#include <memory>

#include "battle/simulation/core/projectile_target.h"
#include "battle/simulation/data/enemy_data.h"
#include "battle/simulation/data/field_data.h"
#include "battle/simulation/data/hero_data.h"

/// The main component of each kind of entity as the core knows it: what the pool, the referee, the inputs, the buffs
/// and the collisions ask of it. The rules themselves are in the classes derived from these.
namespace battle {

/// Damage that a hero has dealt.
struct HeroDamage {
    int64_t Total = 0;
    int64_t OnBosses = 0;
};

class HeroActor : public GameComponent {
public:
    explicit HeroActor(std::shared_ptr<battle::HeroData> data) : data_(std::move(data)) {}

    battle::HeroData& HeroData() const { return *data_; }
    battle::Team Team() const { return data_->Team; }
    HeroStats& Stats() const { return *data_->Stats; }

    virtual bool IsAlive() const = 0;
    virtual bool IsShooter() const { return false; }
    virtual bool HasFullEnergy() const = 0;
    /// Casts the skill that goes with the hero's ultimate.
    virtual void ForceUltimateSkill() = 0;
    /// Fires the ultimate attack.
    virtual void DoUltimate() = 0;
    /// Nothing for a hero without statistics.
    virtual const HeroDamage* Damage() const = 0;

private:
    std::shared_ptr<battle::HeroData> data_;
};

class EnemyActor : public IProjectileTarget {
public:
    explicit EnemyActor(std::shared_ptr<battle::EnemyData> data) : data_(std::move(data)) {}

    battle::EnemyData& EnemyData() const { return *data_; }
    battle::Team Team() const { return data_->Team; }
    EnemyStats& Stats() const { return data_->Stats; }
    Fix64 Radius() const final { return data_->Radius; }

    void ClearCollisionResolutionForce() { collisionResolutionForce_ = {}; }
    void SetCollisionResolutionForce(Vec2 force) { collisionResolutionForce_ = force; }
    Vec2 CollisionResolutionForce() const { return collisionResolutionForce_; }
    /// Moves the enemy by the force and clears it.
    virtual void ApplyCollisionResolutionForce() = 0;

private:
    std::shared_ptr<battle::EnemyData> data_;
    Vec2 collisionResolutionForce_;
};

class PropActor : public IProjectileTarget {
public:
    explicit PropActor(const battle::PropData& data) : data_(data) {}

    const battle::PropData& PropData() const { return data_; }
    battle::Team Team() const { return data_.Team; }

private:
    const battle::PropData& data_;
};

class BarrierActor : public GameComponent {
public:
    explicit BarrierActor(const battle::BarrierData& data) : data_(data) {}

    const battle::BarrierData& BarrierData() const { return data_; }
    battle::Team Team() const { return data_.Team; }

    virtual int Hp() const = 0;
    /// The share of the maximum, 1 when unhurt.
    virtual Fix64 HpPercent() const = 0;
    /// Heals by a share of the maximum.
    virtual void IncreaseHpPercent(Fix64 share) = 0;

private:
    const battle::BarrierData& data_;
};

class EnemyPortalActor : public GameComponent {
public:
    virtual bool IsDeployingWave() const = 0;
    virtual void DeployWave(int wave) = 0;
};

}  // namespace battle
