#pragma once

#include "base/named_enum.h"

namespace battle {

/// The battle mode. A replay of a mode is the mode with the Replay bit set.
NAMED_ENUM(MatchType, uint64_t, None = 0, Replay = 1, Campaign = 1024, WorldTower = 2048, Sandbox = 4096,
           Gauntlet = 8192, PvpArena = 16384, Friendly = 32768, Guild = 65536, PvpLegends = 131072, Shooter = 262144,
           FactionTowerNature = 524288, FactionTowerFire = 1048576, FactionTowerIce = 2097152,
           FactionTowerElectro = 4194304, FactionTowerLight = 8388608, FactionTowerDark = 16777216,
           ReplayCampaign = 1025, ReplayTowerWorld = 2049, ReplaySandbox = 4097, ReplayGauntlet = 8193,
           ReplayPvPArena = 16385, ReplayFriendly = 32769, ReplayGuild = 65537, ReplayPvPLegends = 131073,
           ReplayShooter = 262145, ReplayFactionTowerNature = 524289, ReplayFactionTowerFire = 1048577,
           ReplayFactionTowerIce = 2097153, ReplayFactionTowerElectro = 4194305, ReplayFactionTowerLight = 8388609,
           ReplayFactionTowerDark = 16777217)
ENUM_FLAGS(MatchType)

/// True for the six faction towers themselves, not for their replays.
constexpr bool IsFactionTower(MatchType type) {
    switch (type) {
        case MatchType::FactionTowerNature:
        case MatchType::FactionTowerFire:
        case MatchType::FactionTowerIce:
        case MatchType::FactionTowerElectro:
        case MatchType::FactionTowerLight:
        case MatchType::FactionTowerDark:
            return true;
        default:
            return false;
    }
}

/// Which set of rules a battle follows.
NAMED_ENUM(SimulationType, int32_t, Standard = 1, Pvp = 2, Shooter = 8)

}  // namespace battle
