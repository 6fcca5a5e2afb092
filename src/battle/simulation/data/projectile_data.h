#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string_view>

#include "battle/simulation/data/attack_block_data.h"
#include "battle/simulation/data/team.h"
#include "battle/simulation/math/bitmask_big.h"
#include "battle/simulation/math/vec2.h"

namespace battle {

class HeroComponent;

/// What one projectile starts with.
struct ProjectileData {
    /// One bit for each entity that can be hit: enemies and props have the ids below this.
    static constexpr int HitTargetsCount = 4160;

    ProjectileData() = default;
    /// The scaled values are those of the previous projectile of the chain, or the hero's stats for the first block,
    /// each times the block's factor.
    ProjectileData(const HeroComponent& hero, int attackChainId, Vec2 originPos, Vec2 direction,
                   Fix64 multiCastRotation, battle::AttackType attackType, const AttackBlockData& block,
                   const ProjectileData* previous);

    int16_t OwnerId = -1;
    int OwnerSlotId = 0;
    std::string_view Faction;
    battle::Team Team = battle::Team::Home;
    /// The step of the attack chain that cast it.
    int AttackChainId = 0;
    Vec2 OriginPos;
    Vec2 Direction;
    Fix64 MultiCastRotation;
    battle::AttackType AttackType = battle::AttackType::AutoAttack;
    AttackOriginType OriginType = AttackOriginType::None;
    AttackMovementType MovementType = AttackMovementType::None;
    AttackCollisionType CollisionType = AttackCollisionType::None;
    AttackCustomBehaviourType CustomBehaviourType = AttackCustomBehaviourType::None;
    AttackShapeType ShapeType = AttackShapeType::None;
    Fix64 ShapeValue;
    Fix64 Duration;
    Fix64 Delay;
    Fix64 Speed;
    std::span<const Fix64> FactionBonus;
    Fix64 BaseHp;
    Fix64 BaseDamage;
    Fix64 CritChance;
    Fix64 CritMultiplier;
    Fix64 PenetrationDecay;
    int Penetration = 0;
    std::string_view FeedbackKey;
    std::span<const AttackEffectData> Effects;
    AttackEndTriggerType EndTrigger = AttackEndTriggerType::None;
    /// The entities this projectile has hit already.
    BitmaskBig HitTargetsBitmask{HitTargetsCount};

    /// The same start, without the hits.
    std::shared_ptr<ProjectileData> Clone() const { return Clone(OriginPos); }
    std::shared_ptr<ProjectileData> Clone(Vec2 originPos) const;
};

}  // namespace battle
