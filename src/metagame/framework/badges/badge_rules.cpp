/*
 * Decides for a badge type whether its dot is lit. Holds asks IsOpen for the gate first and Calls
 * for the reason second, so a closed feature puts out its dot whatever waits there. Calls takes
 * the reason from the badge helpers, the caches, the local storage and CustomFlagsHelper, or, for
 * a dot that sums up others, asks Holds again, often through Any or HasFreeProductOnAnyOf. Rules
 * that refer to others must not form a cycle, or the questions would never end. Nothing is
 * remembered here between two questions.
 */
#include "metagame/framework/badges/badge_rules.h"

#include <algorithm>
#include <string>

#include "foundation/storage/local_persistence_player.h"
#include "metagame/economy/economy_badges.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/framework/badges/custom_flags_helper.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/hero_badges.h"
#include "metagame/progression/progression_badges.h"
#include "metagame/progression/quests/quests.h"
#include "metagame/social/friends/metagame_friends_cache.h"
#include "metagame/social/guild/guild_badges.h"
#include "metagame/social/mailbox/metagame_mailbox_cache.h"

namespace metagame {

// clang-format off
bool BadgeRules::IsOpen(BadgeType type, std::string_view key) const {
    // Only the gate is answered here: true doesn't mean that the dot is lit. A dot that sums up
    // others and has a case here needs its own gate as well as that of the part that lights it.
    // One without a case, such as MainHeroesTabButton, leans on the gates of its parts.
    const MetagameFeatureFlagCache& flags = provider_.FeatureFlagCache();
    // Some pages of the offers are there only while they have something for sale.
    const auto sells = [this](const char* section) { return provider_.StoreCache().HasAnyProductOnSectionId(section); };
    using enum BadgeType;
    switch (type) {
        case ClubTabButton:                     return flags.IsClubScreenEnabled();
        case StadiumTabButton:                  return flags.IsCompeteScreenEnabled();
        case UnreadChatMessage:                 return flags.IsChatGlobalEnabled();

        // The menu and its two entries share one gate, so SummonMenu can't be closed while an
        // entry is open.
        case SummonMenu:
        case TransferOfficeButton:
        case SummonStargazing:                  return flags.IsSummonUnlocked();
        case GymHeroButton:
        case AnyAscendableHero:                 return flags.IsGymEnabled();
        case ClubMenuTrainingPitchButton:       return flags.CheckStage(FeatureFlag::ResonatingCrystal);
        case ClubMenuGuildButton:
        case HasUnlockedGuild:
        case GuildNewApplications:
        case HasGuildBossTrial:                 return flags.IsGuildEnabled();

        case PortraitTabButton:
        case HasPortraitOrStoryNotSeen:
        case HasStoryNotSeen:                   return flags.IsPortraitsUnlocked();
        // Progression needs a second flag on top of the portraits, so PortraitTabButton may be
        // open while AnyPortraitProgression is still closed.
        case PortraitProgression:
        case AnyPortraitProgression:            return flags.IsPortraitsUnlocked() && flags.IsPortraitUnionsEnabled();

        case HasNewGauntlet:                    return flags.IsGauntletEnabled();
        // Arena and legends open separately. HasAnyPvPReward, which covers both, has no case here
        // and so works with either one alone.
        case HasPvPArenaReward:
        case HasPvPArenaNewMatchRecords:        return flags.IsPvPArenaEnabled();
        case HasPvPLegendsReward:
        case HasPvPLegendsNewMatchRecords:      return flags.IsPvPLegendsEnabled();
        case HasSponsorQuestToCollect:          return flags.IsBountiesEnabled();
        case ForestRunCompeteMenuButton:
        case ForestRunStarChest:                return flags.IsForestRunEnabled();

        case FastRewards:                       return flags.IsFastRewardsEnabled();
        case PendingFriendshipApproval:
        case PendingFriendshipGift:
        case PendingFriendshipAction:           return flags.IsFriendsUnlocked();
        case HasLeaderboardGoalToCollect:
        case HasAnyLeaderboardGoalToCollect:    return flags.IsLeaderboardCampaignEnabled();
        case NotSharedGameWithFriend:           return flags.IsShareSideBarButtonEnabled();
        case NotSharedReplayWithFriend:         return flags.IsShareReplayEnabled();

        case PendingOffer:                      return flags.IsOffersSideBarButtonEnabled();
        // The one gate that depends on the key, which names the store section. A free product in a
        // section that is switched off therefore lights nothing through Holds.
        case HasFreeStoreProductOnSection:      return flags.IsStoreSectionEnabled(key);
        case VisitingMerchants:
        // The flag is tested first, so the store is searched for products only when the section is
        // switched on.
        case HasAdvancementRewardToCollect:     return flags.IsStoreSectionAdvancementRewardsEnabled() && sells("advancement_rewards");
        case HasLimitedOffersNotification:      return flags.IsStoreSectionLimitedOffersEnabled();
        case HasAnyMonthlyCardDailyRewards:
        case HasMonthlyCardDailyRewards:        return flags.IsMonthlyCardEnabled();
        case HasGauntletPassToCollect:          return flags.IsStoreSectionGauntletPassEnabled() && sells("gauntlet_pass");
        case HasSeasonHeroExpPassToCollect:     return flags.IsStoreSectionHeroExpPassEnabled() && sells("season_heroexp_pass");
        case AdvancedShips:                     return flags.IsHeroGrowthBundlesEnabled();
        case KickoffSet:                        return flags.IsStoreSectionKickoffSetEnabled();
        case ContextualDeal:                    return flags.IsStoreSectionContextualDealsEnabled();
        // It opens together with the daily deals.
        case DiamondDeals:                      return flags.IsStoreSectionDailyDealsEnabled() && sells("diamond_shop");
        // Types without a gate are open. A new type whose feature can be locked needs a case
        // above, or its dot may light before the player can get there.
        default:                                        return true;
    }
}

bool BadgeRules::Calls(BadgeType type, std::string_view key) const {
    // Built anew for each question, also for those that Any asks in turn, so one call for
    // SideBarLeft may build them many times over. Work added to their constructors is repeated
    // just as often.
    const EconomyBadges economy(provider_, custom_);
    const HeroBadges heroes(provider_, custom_);
    const ProgressionBadges progression(provider_, custom_);
    const GuildBadges guild(provider_);
    using enum BadgeType;
    switch (type) {
        case ForceEnabled:                      return true;
        case HasPvPArenaReward:                 return custom_.HasPvPArenaReward();
        case Bag:                               return economy.HasBagNotification();
        // The same question that CustomFlagsHelper::ClearBagNotification asks before it marks the
        // bag as seen.
        case InventoryAll:                      return EconomyBadges::HasImportantStuffInBag(provider_);
        case ItemButton:                        return economy.GetItemBadgeStatus(key);
        // The three sections at the end are asked by id, for free products alone. A kickoff_set
        // tab that hasn't been seen yet is a matter for KickoffSet and doesn't light this dot.
        case PendingOffer:                      return Any({MerchantShip, VisitingMerchants, NobleSociety, AdvancedShips, HasAnyMonthlyCardDailyRewards, DiamondDeals, HasLimitedOffersNotification}) || HasFreeProductOnAnyOf({"vip_shop", "kickoff_set", "kings_road"});
        // CanClaimPurchaseGift takes a key and Any passes none, so it is asked on its own with
        // "default". A free product in daily_deals climbs up to here: HasFreeStoreProductOnSection
        // lights MerchantShip, that lights PendingOffer, and that lights this one, provided that
        // the section and the offers button are both switched on.
        case SideBarLeft:                       return Holds(CanClaimPurchaseGift, "default") || Any({PendingOffer, PendingBootcampQuest, PendingFirstDailyLoginQuest});
        case MerchantShip:                      return HasFreeProductOnAnyOf({"daily_deals", "biweekly_deals", "special_deals"}) || economy.HasOtherGiftToClaim();
        case CanClaimPurchaseGift:              return economy.CanClaimPurchaseGift(key);
        case IsFreeStoreProduct:                return economy.IsFreeStoreProduct(key);
        case HasFreeStoreProductOnSection:      return economy.HasFreeStoreProductOnSection(std::string(key));
        case HasFreeVipRewardToCollect:         return economy.HasAnyFreeProduct("vip_shop");
        case HasAdvancementRewardToCollect:     return economy.HasAdvancementRewardsToCollect();
        case VisitingMerchants:                 return Holds(HasAdvancementRewardToCollect);
        case HasLimitedOffersNotification:      return economy.HasLimitedOffersNotification();
        case HasAnyMonthlyCardDailyRewards:     return economy.HasAnyMonthlyCardDailyRewards();
        case HasMonthlyCardDailyRewards:        return economy.HasMonthlyCardDailyRewards(key);
        case ContextualDeal:                    return economy.HasContextualDeal();
        case PackOfferSeason:                   return economy.HasPackOfferSeasonNotification(key);
        case ContextualOffer:                   return Any({ContextualDeal, PackOfferSeason});
        case HasGauntletPassToCollect:          return economy.HasGauntletPassPendingDot();
        case HasSeasonHeroExpPassToCollect:     return economy.HasSeasonHeroExpPassPendingDot();
        // Has no gate in IsOpen. The passes bring their own, so one with something to collect is
        // enough, even if the other isn't for sale.
        case NobleSociety:                      return Any({HasGauntletPassToCollect, HasSeasonHeroExpPassToCollect});
        case GameEventSeason:                   return economy.HasGameEventSeasonNotification(std::string(key));
        case AdvancedShips:                     return economy.AdvancedShips();
        case EventSideBar:                      return economy.HasEventSideBarNotification();
        case KingsRoadView:                     return economy.HasKingsRoadViewNotification(std::string(key));
        case KingsRoadHailToTheKingView:        return economy.HasKingsRoadHailToTheKingViewNotification(std::string(key));
        // Lit until the local storage has the tab as seen. The gate adds that diamond_shop must
        // have something for sale.
        case DiamondDeals:                      return !provider_.LocalPersistence().GetOfferTabSeen("diamond_shop");
        case HasLeaderboardGoalToCollect:       return custom_.HasLeaderboardGoalToCollect(key);
        case HasAnyLeaderboardGoalToCollect:    return custom_.HasAnyLeaderboardGoalToCollect();
        case KickoffSet:                        return !provider_.LocalPersistence().GetOfferTabSeen("kickoff_set");
        case NotSharedReplayWithFriend:         return !provider_.LocalPersistence().GetSharedReplayWithFriend();
        case NotSharedNewHeroWithFriend:        return !provider_.LocalPersistence().GetSharedNewHeroWithFriend();
        case HasPvPLegendsReward:               return custom_.HasPvPLegendsReward();
        case HasAnyPvPReward:                   return Any({HasPvPArenaReward, HasPvPLegendsReward});
        case HasPvPArenaNewMatchRecords:        return custom_.HasPvPArenaNewMatchRecords();
        case HasPvPLegendsNewMatchRecords:      return custom_.HasPvPLegendsNewMatchRecords();
        case FastRewards:                       return progression.HasFastRewardsDot();
        // The first daily login and bootcamp quests aren't counted here; they light SideBarLeft
        // instead.
        case PendingQuests:                     return Any({PendingDailyQuests, PendingWeeklyQuests, PendingCampaignQuest});
        case PendingDailyQuests:                return progression.HasPendingQuestsDot(Quests::Daily);
        case PendingWeeklyQuests:               return progression.HasPendingQuestsDot(Quests::Weekly);
        case PendingCampaignQuest:              return progression.HasPendingQuestsDot(Quests::Campaign);
        case PendingFirstDailyLoginQuest:       return progression.HasPendingQuestsDot(Quests::FirstDailyLogin);
        case PendingBootcampQuest:              return progression.HasPendingQuestsDot(Quests::Bootcamp);
        // The day is part of the type, so the five bootcamp days need no key.
        case PendingBootcampQuestDay1:          return progression.HasPendingBootcampDayDot(1);
        case PendingBootcampQuestDay2:          return progression.HasPendingBootcampDayDot(2);
        case PendingBootcampQuestDay3:          return progression.HasPendingBootcampDayDot(3);
        case PendingBootcampQuestDay4:          return progression.HasPendingBootcampDayDot(4);
        case PendingBootcampQuestDay5:          return progression.HasPendingBootcampDayDot(5);
        // Either a pending quest or a view not seen yet is enough, so the dot can show before
        // there is a quest to attend to.
        case PendingAssemblyOfHeroesQuest:      return progression.HasPendingQuestsDot(Quests::AssemblyOfHeroes) || !provider_.LocalPersistence().GetViewSeen(Quests::AssemblyOfHeroes);
        case NotSharedGameWithFriend:           return !progression.HasSharedGameWithFriend();
        // The key names the event. DoubleBountyRewardsEvent below asks the same question, but with
        // EveryDay instead of EverySession.
        case GameEvent:                         return progression.HasGameEventNotification(key, EventNotificationFrequency::EverySession);
        case GameEventQuest:                    return progression.HasGameEventQuestPendingDot(key);
        case DoubleBountyRewardsEvent:          return progression.HasGameEventNotification(key, EventNotificationFrequency::EveryDay);
        case DoubleGauntletRewardsEvent:        return progression.HasDoubleGauntletRewardsDot(key);
        case HasNewGauntlet:                    return progression.HasNewGauntlet();
        case HasSponsorQuestToCollect:          return progression.HasSponsorQuestToCollect();
        case ForestRunCompeteMenuButton:        return progression.HasForestRunCompeteMenuButtonNotification();
        case ForestRunStarChest:                return progression.HasForestRunStarChestNotification();
        // An arena reward gets here through HasAnyPvPReward and must pass two gates:
        // IsPvPArenaEnabled for the reward and IsCompeteScreenEnabled for the tab. New match
        // records don't light the tab.
        case StadiumTabButton:                  return Any({HasNewGauntlet, HasSponsorQuestToCollect, HasAnyPvPReward, ForestRunCompeteMenuButton});
        // Reads the key, which Any doesn't hand on. AnyAscendableHero needs none, so ClubTabButton
        // uses that one.
        case GymHeroButton:                     return heroes.CanAscend(key);
        case AnyAscendableHero:                 return heroes.HasAnyAscendableHero();
        case HeroHasAnyUnlockedSkill:           return heroes.HasUnlockedSkill(key);
        case StarsTabButton:                    return heroes.HasAnyHeroListViewNotification();
        case MainHeroesTabButton:               return Any({StarsTabButton, PortraitTabButton});
        case HasHeroListViewNotification:       return heroes.HasHeroListViewNotification(key);
        case HasGearToEquip:                    return heroes.HasGearToEquip(key);
        case CanEnhanceGear:                    return heroes.CanEnhanceGear(key);
        case CanEnhanceGearOnSlot:              return heroes.CanEnhanceGearOnSlot(key);
        // HasAnyStoryNotSeen can be asked directly because HasStoryNotSeen has the same gate as
        // this type. AnyPortraitProgression has a stricter one and goes through Holds to have it
        // checked.
        case PortraitTabButton:                 return Holds(AnyPortraitProgression) || heroes.HasAnyStoryNotSeen();
        case HasPortraitOrStoryNotSeen:         return heroes.HasPortraitOrStoryNotSeen(key);
        case HasStoryNotSeen:                   return heroes.HasStoryNotSeen(key);
        case PortraitProgression:               return heroes.HasPortraitProgression(key);
        case AnyPortraitProgression:            return heroes.HasAnyPortraitProgression();
        case ClubMenuTrainingPitchButton:       return heroes.HasResonatingCrystalSlotToUnlock();
        // Here the key is a currency. CustomFlagsHelper::RefreshAll asks the same function about
        // three fixed currencies for the transfer office.
        case ItemAccumulatedButton:             return HeroBadges::HasEnoughToSummon(provider_, key);
        case PendingFriendshipApproval:         return provider_.FriendsCache().HasPendingApprove();
        case PendingFriendshipGift:             return provider_.FriendsCache().HasPendingGift();
        case PendingFriendshipAction:           return provider_.FriendsCache().HasPendingAction();
        case Mailbox:                           return provider_.MailboxCache().HasActiveMessage();
        case HasUnlockedGuild:                  return guild.HasUnlockedGuild();
        case GuildNewApplications:              return guild.HasGuildNewApplications();
        case HasGuildBossTrial:                 return guild.HasGuildBossTrial();
        case ClubMenuGuildButton:               return Any({HasUnlockedGuild, GuildNewApplications, HasGuildBossTrial});
        case TransferOfficeButton:              return custom_.HasTransferOfficeButtonNotification();
        case SummonStargazing:                  return heroes.HasSummonStargazingNotification();
        case SummonMenu:                        return Any({TransferOfficeButton, SummonStargazing});
        // Sums up other sums: a new guild application lights ClubMenuGuildButton and through it
        // this tab, if both the guild and the club screen are enabled.
        case ClubTabButton:                     return Any({AnyAscendableHero, SummonMenu, ClubMenuGuildButton, ClubMenuTrainingPitchButton});
        // Also the answer for types that have a gate but no rule, such as UnreadChatMessage: open
        // or not, Holds is false for them.
        default:                                        return false;
    }
}
// clang-format on

bool BadgeRules::Any(std::initializer_list<BadgeType> types) const {
    // Goes through Holds rather than Calls so that the gate of a part is checked too. No key is
    // handed on, so the parts see an empty one. The search stops at the first dot that is lit, and
    // an empty list gives false.
    return std::ranges::any_of(types, [this](BadgeType type) { return Holds(type); });
}

bool BadgeRules::HasFreeProductOnAnyOf(std::initializer_list<std::string_view> sections) const {
    // The section id becomes the key, which both the gate and the rule read. For {"vip_shop",
    // "kickoff_set"} with vip_shop switched off, only the free products of kickoff_set count.
    return std::ranges::any_of(
        sections, [this](std::string_view id) { return Holds(BadgeType::HasFreeStoreProductOnSection, id); });
}

}  // namespace metagame
