/*
 * Names the choices from which attack blocks are put together. Apart from AttackType, each list
 * starts with None, which is also what a block or effect holds until it is set. Lists without
 * numbers count up from 0, so a name inserted in the middle shifts the values behind it. Targets
 * and triggers use powers of two instead, and the two trigger types are also declared as flags.
 * The names ending in Delay are sums: OnHitDelay is OnHit (8) plus Delay (1), so 9 contains both
 * conditions.
 */
#pragma once

#include "base/named_enum.h"

namespace battle {

NAMED_ENUM(AttackType, int32_t, AutoAttack, Ultimate)

NAMED_ENUM(AttackShapeType, int32_t, None, Point, Line, Segment, Circle, Trunk, Cone20, Cone30, Cone45, Cone60, Cone75,
           Cone90, Cone110, Cone120)

NAMED_ENUM(AttackDisplacementType, int32_t, None, Angle6, Angle10, Angle20, Triangular3lane)

NAMED_ENUM(AttackOriginType, int32_t, None, Hero, Target, TargetUp, PreviousHit)

NAMED_ENUM(AttackTargetType, int32_t, None = 0, Boss = 1, Up = 2, ClosestWall = 4, ClosestHero = 8, HeroOwner = 16,
           RandomEntity = 32, RandomDirection = 64, PreviousDirection = 128, HighestHP = 256, LowestHP = 512,
           Last = 1024, EnemySpawn3 = 2048, RandomEnemy = 4096)

NAMED_ENUM(AttackRangeType, int32_t, None, HeroRange, FullScreen, HitAround1, HitAround2, HitOutside1)

NAMED_ENUM(AttackMovementType, int32_t, None, Ballistic, Bounceable, CollidingWait, Parabolic, Static, TargetFollow,
           TargetFollowDelay)

NAMED_ENUM(AttackCollisionType, int32_t, None, Single, Multiple)

NAMED_ENUM(AttackCustomBehaviourType, int32_t, None, DorianUlt)

NAMED_ENUM(AttackEffectType, int32_t, None, Burn, Poison, Frostbite, Electrocute, Slow, Stun, Freeze, Paralyze,
           Knockback, Vulnerability, PullForce, DmgReduction, Taunt)

/// The conditions that end a projectile.
NAMED_ENUM(AttackEndTriggerType, int32_t, None = 0, OnMaxPenetration = 1, OnFirstCollision = 2, OnFirstCycle = 4,
           OnEndDuration = 8, OnHitWall = 16, OnHpZero = 32)
ENUM_FLAGS(AttackEndTriggerType)

/// When an attack goes on to its next block.
NAMED_ENUM(AttackNextTriggerType, int32_t, None = 0, Delay = 1, OnCast = 2, OnStart = 4, OnHit = 8, OnHitWall = 16,
           OnEnd = 32, OnKill = 64, OnCastDelay = 3, OnStartDelay = 5, OnHitDelay = 9, OnEndDelay = 33,
           OnKillDelay = 65)
ENUM_FLAGS(AttackNextTriggerType)

}  // namespace battle
