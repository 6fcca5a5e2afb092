/*
 * Names the kinds of enemy paths, abilities, props, prizes and buffs. No member has an explicit
 * value, so each list counts from 0 in the order written, and a member inserted in the middle
 * renumbers those after it.
 */
#pragma once

#include "base/named_enum.h"

namespace battle {

NAMED_ENUM(EnemyPathType, int32_t, Down, Zigzag)

NAMED_ENUM(EnemyAbilityType, int32_t, Shield, SpeedBoost, DeathSpawn, IntervalSpawn, AutoHeal, PenetrationCut)

NAMED_ENUM(PropType, int32_t, Barrel, Fence, FinishLine)

NAMED_ENUM(PropPrizeType, int32_t, None, Dummy, PrizeHero, PrizeMinion, PrizeMinion1, PrizeMinion2, PrizeMinion3,
           PrizeUpgrade)

NAMED_ENUM(BuffEffectType, int32_t, BaseDamage, AttackCooldown, CritChance, CritMultiplier, EnergyRecovery, HpRecovery,
           DebuffDuration)

NAMED_ENUM(BuffRarityType, int32_t, Rare, Elite, Legendary)

NAMED_ENUM(BuffTargetType, int32_t, All, Faction, Class, Type, Barrier)

}  // namespace battle
