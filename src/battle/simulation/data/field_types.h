#pragma once

#include "battle/simulation/data/named_enum.h"

namespace battle {

BATTLE_ENUM(EnemyPathType, int32_t, Down, Zigzag)

BATTLE_ENUM(EnemyAbilityType, int32_t, Shield, SpeedBoost, DeathSpawn, IntervalSpawn, AutoHeal, PenetrationCut)

BATTLE_ENUM(PropType, int32_t, Barrel, Fence, FinishLine)

BATTLE_ENUM(PropPrizeType, int32_t, None, Dummy, PrizeHero, PrizeMinion, PrizeMinion1, PrizeMinion2, PrizeMinion3,
            PrizeUpgrade)

BATTLE_ENUM(BuffEffectType, int32_t, BaseDamage, AttackCooldown, CritChance, CritMultiplier, EnergyRecovery, HpRecovery,
            DebuffDuration)

BATTLE_ENUM(BuffRarityType, int32_t, Rare, Elite, Legendary)

BATTLE_ENUM(BuffTargetType, int32_t, All, Faction, Class, Type, Barrier)

}  // namespace battle
