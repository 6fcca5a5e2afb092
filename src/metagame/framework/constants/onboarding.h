#pragma once

#include <cstdint>

#include "base/named_enum.h"

namespace metagame::Onboarding {

// The steps of the tutorial, each a bit of the set that the server keeps. Bits without a name here are kept as they
// come.
NAMED_ENUM(Step, std::uint64_t, None = 0, FirstMatch = 1, SecondMatch = 2, ThirdMatch = 4, FirstLevelUp = 8,
           FourthMatch = 16, FifthMatch = 32, InitialOnboardingEnd = 128, FirstSummon = 256, FirstSummonFinished = 512,
           MatchDrawOneTime = 1024, MatchDefeatCollectRewards = 2048, MatchDefeatLevelUp = 4096,
           ClubScreenLocked = 1048576, CompeteScreenLocked = 2097152, ChatScreenLocked = 4194304,
           WorldTowerUnlocked = 33554432, SecondLeagueUnlocked = 67108864, TimerRewardsUnlocked = 134217728,
           GauntletUnlocked = 536870912, GauntletFirstLost = 1073741824, TrainingPitchUnlocked = 2147483648,
           GuildUnlocked = 4294967296, BountiesUnlocked = 8589934592, AutoRetire = 17179869184,
           AutoRetire2 = 34359738368, SpecialDealChangeHero = 68719476736, GuildBossMatchSetup = 137438953472,
           GearEnhance = 274877906944, GearEnhanceAfterLoss = 549755813888, HeroSlotPurchase = 1099511627776,
           PvPArenaUnlocked = 2199023255552, PvPLegendsUnlocked = 4398046511104, ForestRunUnlocked = 8796093022208,
           FactionTowerUnlocked = 17592186044416)
ENUM_FLAGS(Step)

}  // namespace metagame::Onboarding
