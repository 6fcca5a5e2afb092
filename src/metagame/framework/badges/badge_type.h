#pragma once

#include <cstdint>

#include "base/named_enum.h"

namespace metagame {

// Everything that a dot may stand for. Views name them; a rule of the badge cache answers for each.
NAMED_ENUM(BadgeType, std::int32_t, None, ForceEnabled, ForceDisabled, FastRewards, PendingQuests, PendingDailyQuests,
           PendingCampaignQuest, PendingFirstDailyLoginQuest, PendingBootcampQuest, PendingBootcampQuestDay1,
           PendingBootcampQuestDay2, PendingBootcampQuestDay3, PendingBootcampQuestDay4, PendingBootcampQuestDay5, Bag,
           ItemButton, ItemAccumulatedButton, PendingWeeklyQuests, HasNewGauntlet, ClubTabButton, StadiumTabButton,
           StarsTabButton, GymHeroButton, AnyAscendableHero, HeroHasAnyUnlockedSkill, PortraitTabButton,
           HasPortraitOrStoryNotSeen, HasStoryNotSeen, HasGearToEquip, HasHeroListViewNotification, PendingOffer,
           CanEnhanceGear, CanEnhanceGearOnSlot, CanClaimPurchaseGift, IsFreeStoreProduct, HasFreeStoreProductOnSection,
           MerchantShip, HasAdvancementRewardToCollect, VisitingMerchants, SideBarLeft, SideBarRight, HasPvPArenaReward,
           ContextualDeal, UnreadChatMessage, HasGauntletPassToCollect, NobleSociety, TransferOfficeButton,
           PendingFriendshipApproval, PendingFriendshipGift, PendingFriendshipAction, HasAnyMonthlyCardDailyRewards,
           HasMonthlyCardDailyRewards, VIP, HasSponsorQuestToCollect, DiamondDeals, HasLeaderboardGoalToCollect,
           HasAnyLeaderboardGoalToCollect, ForceEnabledSoft, Mailbox, InventoryAll, GuildNewApplications,
           HasUnlockedGuild, ClubMenuGuildButton, GameEvent, NotSharedGameWithFriend, KickoffSet, HasGuildBossTrial,
           ClubMenuTrainingPitchButton, NotSharedReplayWithFriend, NotSharedNewHeroWithFriend, HasPvPLegendsReward,
           HasAnyPvPReward, HasFreeVipRewardToCollect, HasPvPArenaNewMatchRecords, PendingAssemblyOfHeroesQuest,
           GameEventQuest, DoubleBountyRewardsEvent, DoubleGauntletRewardsEvent, GameEventSeason, AdvancedShips,
           SummonMenu, SummonStargazing, PackOfferSeason, ContextualOffer, HasLimitedOffersNotification, EventSideBar,
           KingsRoadView, KingsRoadHailToTheKingView, ForestRunCompeteMenuButton, ForestRunStarChest,
           PortraitProgression, AnyPortraitProgression, MainHeroesTabButton, HasPvPLegendsNewMatchRecords,
           HasSeasonHeroExpPassToCollect)

// What a dot shows.
NAMED_ENUM(NotificationBadgeState, std::int32_t, ImportantNotification, SoftNotification, Disabled)

// How often a live event calls for attention.
enum class EventNotificationFrequency { Once, EverySession, EveryDay };

}  // namespace metagame
