#pragma once

#include <string_view>
#include <vector>

#include "battle/simulation/data/attack_types.h"
#include "battle/simulation/math/fix64.h"

namespace battle {

/// A status effect that a hit can leave on its target.
struct AttackEffectData {
    AttackEffectType Effect = AttackEffectType::None;
    Fix64 EffectChance;
    Fix64 EffectDuration;
    Fix64 EffectValue;
};

/// One step of a hero's attack: whom it aims at and what it casts.
struct AttackBlockData {
    /// Seconds that its projectiles live.
    Fix64 Duration;
    Fix64 Delay;
    Fix64 ProjectileSpeed = 1;
    int MultiCast = 1;
    int ReCast = 1;
    AttackDisplacementType DisplacementType = AttackDisplacementType::None;
    int Penetration = 1;
    Fix64 PenetrationDecayMult;
    Fix64 HpMult;
    Fix64 DamageMult;
    Fix64 CritChanceMult;
    Fix64 CritMultiplierMult;
    AttackShapeType Shape = AttackShapeType::None;
    Fix64 ShapeValue;
    AttackOriginType OriginType = AttackOriginType::None;
    AttackTargetType TargetType = AttackTargetType::None;
    AttackRangeType RangeType = AttackRangeType::None;
    AttackMovementType MovementType = AttackMovementType::None;
    AttackCollisionType CollisionType = AttackCollisionType::None;
    AttackCustomBehaviourType CustomBehaviourType = AttackCustomBehaviourType::None;
    std::string_view FeedbackKey;
    AttackEndTriggerType EndTrigger = AttackEndTriggerType::None;
    AttackNextTriggerType NextTrigger = AttackNextTriggerType::None;
    std::vector<AttackEffectData> Effects;
};

}  // namespace battle
