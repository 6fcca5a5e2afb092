#include "metagame/framework/badges/badge_rules.h"

#include "foundation/storage/local_persistence_player.h"
#include "metagame/economy/economy_badges.h"
#include "metagame/framework/badges/custom_flags_helper.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/hero_badges.h"
#include "metagame/progression/progression_badges.h"
#include "metagame/progression/quests/quests.h"
#include "metagame/social/friends/metagame_friends_cache.h"
#include "metagame/social/guild/guild_badges.h"
#include "metagame/social/mailbox/metagame_mailbox_cache.h"

namespace metagame {

using foundation::LocalPersistencePlayer;

namespace {

bool IsTabUnseen(std::string_view tab) {
    return !LocalPersistencePlayer::GetOfferTabSeen(tab);
}

}  // namespace

bool BadgeRules::Holds(BadgeType type, std::string_view key) const {
    const EconomyBadges economy(provider_, custom_);
    const HeroBadges heroes(provider_, custom_);
    const ProgressionBadges progression(provider_, custom_);
    const GuildBadges guild(provider_);
    const auto summonMenu = [&] {
        return custom_.HasTransferOfficeButtonNotification() || heroes.HasSummonStargazingNotification();
    };
    // clang-format off
    switch (type) {
        case BadgeType::ForceEnabled:                   return true;
        case BadgeType::HasPvPArenaReward:              return custom_.HasPvPArenaReward();
        case BadgeType::Bag:                            return economy.HasBagNotification();
        case BadgeType::InventoryAll:                   return EconomyBadges::HasImportantStuffInBag(provider_);
        case BadgeType::ItemButton:                     return economy.GetItemBadgeStatus(key);
        case BadgeType::PendingOffer:                   return economy.HasPendingOffer();
        case BadgeType::SideBarLeft:                    return economy.SideBarLeft();
        case BadgeType::MerchantShip:                   return economy.MerchantShip();
        case BadgeType::CanClaimPurchaseGift:           return economy.CanClaimPurchaseGift(key);
        case BadgeType::IsFreeStoreProduct:             return economy.IsFreeStoreProduct(key);
        case BadgeType::HasFreeStoreProductOnSection:   return economy.HasFreeStoreProductOnSection(std::string(key));
        case BadgeType::HasFreeVipRewardToCollect:      return economy.HasFreeVipRewardToCollect();
        case BadgeType::HasAdvancementRewardToCollect:  return economy.HasAdvancementRewardsToCollect();
        case BadgeType::VisitingMerchants:              return economy.HasAdvancementRewardsToCollect();
        case BadgeType::HasLimitedOffersNotification:   return economy.HasLimitedOffersNotification();
        case BadgeType::HasAnyMonthlyCardDailyRewards:  return economy.HasAnyMonthlyCardDailyRewards();
        case BadgeType::HasMonthlyCardDailyRewards:     return economy.HasMonthlyCardDailyRewards(key);
        case BadgeType::ContextualDeal:                 return economy.HasContextualDeal();
        case BadgeType::PackOfferSeason:                return economy.HasAnyPackOfferSeasonNotification();
        case BadgeType::ContextualOffer:                return economy.HasContextualDeal() || economy.HasAnyPackOfferSeasonNotification();
        case BadgeType::HasGauntletPassToCollect:       return economy.HasGauntletPassPendingDot();
        case BadgeType::HasSeasonHeroExpPassToCollect:  return economy.HasSeasonHeroExpPassPendingDot();
        case BadgeType::NobleSociety:                   return economy.HasGauntletPassPendingDot() || economy.HasSeasonHeroExpPassPendingDot();
        case BadgeType::GameEventSeason:                return economy.HasGameEventSeasonNotification(std::string(key));
        case BadgeType::AdvancedShips:                  return economy.AdvancedShips();
        case BadgeType::EventSideBar:                   return economy.HasEventSideBarNotification();
        case BadgeType::KingsRoadView:                  return economy.HasKingsRoadViewNotification(std::string(key));
        case BadgeType::KingsRoadHailToTheKingView:     return economy.HasKingsRoadHailToTheKingViewNotification(std::string(key));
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
        case BadgeType::FastRewards:                    return progression.HasFastRewardsDot();
        case BadgeType::PendingQuests:                  return progression.HasPendingQuestsDot();
        case BadgeType::PendingDailyQuests:             return progression.HasPendingQuestsDot(Quests::Daily);
        case BadgeType::PendingWeeklyQuests:            return progression.HasPendingQuestsDot(Quests::Weekly);
        case BadgeType::PendingCampaignQuest:           return progression.HasPendingQuestsDot(Quests::Campaign);
        case BadgeType::PendingFirstDailyLoginQuest:    return progression.HasPendingQuestsDot(Quests::FirstDailyLogin);
        case BadgeType::PendingBootcampQuest:           return progression.HasPendingQuestsDot(Quests::Bootcamp);
        case BadgeType::PendingBootcampQuestDay1:       return progression.HasPendingBootcampDayDot(1);
        case BadgeType::PendingBootcampQuestDay2:       return progression.HasPendingBootcampDayDot(2);
        case BadgeType::PendingBootcampQuestDay3:       return progression.HasPendingBootcampDayDot(3);
        case BadgeType::PendingBootcampQuestDay4:       return progression.HasPendingBootcampDayDot(4);
        case BadgeType::PendingBootcampQuestDay5:       return progression.HasPendingBootcampDayDot(5);
        case BadgeType::PendingAssemblyOfHeroesQuest:   return progression.HasPendingQuestsDot(Quests::AssemblyOfHeroes) || !LocalPersistencePlayer::GetViewSeen(Quests::AssemblyOfHeroes);
        case BadgeType::NotSharedGameWithFriend:        return !progression.HasSharedGameWithFriend();
        case BadgeType::GameEvent:                      return progression.HasGameEventNotification(key, EventNotificationFrequency::EverySession);
        case BadgeType::GameEventQuest:                 return progression.HasGameEventQuestPendingDot(key);
        case BadgeType::DoubleBountyRewardsEvent:       return progression.HasGameEventNotification(key, EventNotificationFrequency::EveryDay);
        case BadgeType::DoubleGauntletRewardsEvent:     return progression.HasDoubleGauntletRewardsDot(key);
        case BadgeType::HasNewGauntlet:                 return progression.HasNewGauntlet();
        case BadgeType::HasSponsorQuestToCollect:       return progression.HasSponsorQuestToCollect();
        case BadgeType::ForestRunCompeteMenuButton:     return progression.HasForestRunCompeteMenuButtonNotification();
        case BadgeType::ForestRunStarChest:             return progression.HasForestRunStarChestNotification();
        case BadgeType::StadiumTabButton:               return progression.HasNewGauntlet() || progression.HasSponsorQuestToCollect() || custom_.HasAnyPvPReward() || progression.HasForestRunCompeteMenuButtonNotification();
        case BadgeType::GymHeroButton:                  return heroes.CanAscend(key);
        case BadgeType::AnyAscendableHero:              return heroes.HasAnyAscendableHero();
        case BadgeType::HeroHasAnyUnlockedSkill:        return heroes.HasUnlockedSkill(key);
        case BadgeType::StarsTabButton:                 return heroes.HasAnyHeroListViewNotification();
        case BadgeType::MainHeroesTabButton:            return heroes.HasAnyHeroListViewNotification() || heroes.HasAnyPortraitNotSeen();
        case BadgeType::HasHeroListViewNotification:    return heroes.HasHeroListViewNotification(key);
        case BadgeType::HasGearToEquip:                 return heroes.HasGearToEquip(key);
        case BadgeType::CanEnhanceGear:                 return heroes.CanEnhanceGear(key);
        case BadgeType::CanEnhanceGearOnSlot:           return heroes.CanEnhanceGearOnSlot(key);
        case BadgeType::PortraitTabButton:              return heroes.HasAnyPortraitNotSeen();
        case BadgeType::HasPortraitOrStoryNotSeen:      return heroes.HasPortraitOrStoryNotSeen(key);
        case BadgeType::HasStoryNotSeen:                return heroes.HasStoryNotSeen(key);
        case BadgeType::PortraitProgression:            return heroes.HasPortraitProgression(key);
        case BadgeType::AnyPortraitProgression:         return heroes.HasAnyPortraitProgression();
        case BadgeType::ClubMenuTrainingPitchButton:    return heroes.HasResonatingCrystalSlotToUnlock();
        case BadgeType::ItemAccumulatedButton:          return HeroBadges::HasEnoughToSummon(provider_, key);
        case BadgeType::PendingFriendshipApproval:      return provider_.FriendsCache().HasPendingApprove();
        case BadgeType::PendingFriendshipGift:          return provider_.FriendsCache().HasPendingGift();
        case BadgeType::PendingFriendshipAction:        return provider_.FriendsCache().HasPendingAction();
        case BadgeType::Mailbox:                        return provider_.MailboxCache().HasActiveMessage();
        case BadgeType::HasUnlockedGuild:               return guild.HasUnlockedGuild();
        case BadgeType::GuildNewApplications:           return guild.HasGuildNewApplications();
        case BadgeType::HasGuildBossTrial:              return guild.HasGuildBossTrial();
        case BadgeType::ClubMenuGuildButton:            return guild.HasAny();
        case BadgeType::TransferOfficeButton:           return custom_.HasTransferOfficeButtonNotification();
        case BadgeType::SummonStargazing:               return heroes.HasSummonStargazingNotification();
        case BadgeType::SummonMenu:                     return summonMenu();
        case BadgeType::ClubTabButton:                  return heroes.HasAnyAscendableHero() || summonMenu() || guild.HasAny() || heroes.HasResonatingCrystalSlotToUnlock();
        default:                                        return false;
    }
    // clang-format on
}

}  // namespace metagame
