#pragma once

#include <optional>
#include <vector>

#include "battle/simulation/core/game_entity.h"
#include "battle/simulation/core/projectile_target.h"
#include "battle/simulation/data/attack_types.h"
#include "battle/simulation/math/vec2.h"

namespace battle {

class GameEntityPool;
class HeroComponent;
struct AttackBlockData;
struct ProjectileData;

enum class HeroTargetType { Entity, Position, Direction };

/// Where an attack block starts and what it aims at: an enemy or prop, a place, or a mere direction.
class HeroTargetWrapper {
public:
    /// Aims at nothing.
    HeroTargetWrapper() = default;
    /// Decides for one attack block. The previous projectile and position are those that triggered the block; a chain's
    /// first block has none. Nothing when the block finds no target. `scratch` is working memory to keep between calls.
    /// Throws std::invalid_argument for a block without an origin.
    static std::optional<HeroTargetWrapper> Create(const AttackBlockData& block, HeroComponent& hero,
                                                   const ProjectileData* previousProjectile,
                                                   std::optional<Vec2> previousPosition, const GameEntityPool& pool,
                                                   std::vector<IProjectileTarget*>& scratch);

    HeroTargetType Type() const { return type_; }
    bool IsEntityTarget() const { return type_ == HeroTargetType::Entity; }
    /// The block's target type: projectiles that follow their target choose the next one by it.
    AttackTargetType TargetType() const { return targetType_; }
    /// Set for entity targets only.
    IProjectileTarget* TargetEntity() const { return targetEntity_.Get(); }
    /// Where the target was when it was chosen.
    Vec2 TargetPos() const { return targetPos_; }
    /// The middle of the fan.
    Vec2 Direction() const { return direction_; }
    Vec2 OriginPos() const { return originPos_; }

private:
    explicit HeroTargetWrapper(IProjectileTarget& target) : targetEntity_(&target), targetPos_(target.Position()) {}
    static HeroTargetWrapper AtPosition(Vec2 position);
    static HeroTargetWrapper InDirection(Vec2 direction);

    void SetOriginAndDirection(const AttackBlockData& block, const HeroComponent& hero,
                               std::optional<Vec2> previousPosition);
    Vec2 AimFrom(Vec2 origin, const HeroComponent& hero) const;

    HeroTargetType type_ = HeroTargetType::Entity;
    AttackTargetType targetType_ = AttackTargetType::None;
    ComponentRef<IProjectileTarget> targetEntity_;
    Vec2 targetPos_;
    Vec2 direction_;
    Vec2 originPos_;
};

}  // namespace battle
