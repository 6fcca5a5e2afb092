#include "metagame/framework/badges/badge_rules.h"

#include "foundation/storage/local_persistence_player.h"
#include "metagame/framework/badges/custom_flags_helper.h"
#include "metagame/framework/metagame_provider.h"

namespace metagame {

using foundation::LocalPersistencePlayer;

namespace {

bool IsTabUnseen(std::string_view tab) {
    return !LocalPersistencePlayer::GetOfferTabSeen(tab);
}

}  // namespace

bool BadgeRules::Holds(BadgeType type, std::string_view key) const {
    // clang-format off
    switch (type) {
        case BadgeType::ForceEnabled:                   return true;
        case BadgeType::HasPvPArenaReward:              return custom_.HasPvPArenaReward();
        case BadgeType::DiamondDeals:                   return IsTabUnseen("diamond_shop");
        case BadgeType::HasLeaderboardGoalToCollect:    return custom_.HasLeaderboardGoalToCollect(key);
        case BadgeType::HasAnyLeaderboardGoalToCollect: return custom_.HasAnyLeaderboardGoalToCollect();
        case BadgeType::KickoffSet:                     return IsTabUnseen("kickoff_set");
        case BadgeType::NotSharedReplayWithFriend:      return !LocalPersistencePlayer::GetSharedReplayWithFriend();
        case BadgeType::NotSharedNewHeroWithFriend:     return !LocalPersistencePlayer::GetSharedNewHeroWithFriend();
        case BadgeType::HasPvPLegendsReward:            return custom_.HasPvPLegendsReward();
        case BadgeType::HasAnyPvPReward:                return custom_.HasAnyPvPReward();
        case BadgeType::HasPvPArenaNewMatchRecords:     return custom_.HasPvPArenaNewMatchRecords();
        case BadgeType::HasPvPLegendsNewMatchRecords:   return custom_.HasPvPLegendsNewMatchRecords();
        default:                                        return false;
    }
    // clang-format on
}

}  // namespace metagame
