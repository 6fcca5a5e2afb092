#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "metagame/framework/config/metagame_feature_flag_config.h"
#include "metagame/framework/metagame_cache.h"

namespace metagame {

// Which features the player has unlocked. Most open when a stage of the campaign is won, some with a VIP level. Whoever
// shows a locked button passes a text, which then says what it takes to open it; texts are given for open features too,
// and are empty where there is nothing to say.
class MetagameFeatureFlagCache final : public MetagameCache {
public:
    explicit MetagameFeatureFlagCache(MetagameProvider& provider);

    void OnLogin(const LoginData&) override { UpdateCache(); }
    // Nothing is kept here: observers just ask again.
    void UpdateCache() { NotifyObservers(); }

    bool CheckStage(FeatureFlag flag) const;
    // The text is that of the key, with chapter and number of the stage.
    bool CheckStage(FeatureFlag flag, std::string& lockText, std::string_view localizationKey) const;

// clang-format off
#define HC_FLAG(Query, flag) bool Query() const { return CheckStage(FeatureFlag::flag); }
    HC_FLAG(IsGameplayQuitButtonEnabled, GameplayQuitButton)
    HC_FLAG(IsNextStageButtonEnabled, NextStageButton)
    HC_FLAG(IsGameplayDefeatActionsEnabled, GameplayDefeatActions)
    HC_FLAG(IsClubCustomizationUnlocked, ClubCustomization)
    HC_FLAG(IsTimerRewardsUnlocked, TimerRewards)
    HC_FLAG(IsPortraitsUnlocked, Portraits)
    HC_FLAG(IsStoreSectionDiamondShopEnabled, StoreSectionDiamondShop)
    HC_FLAG(IsStoreSectionAdvancementRewardsEnabled, StoreSectionAdvancementRewards)
    HC_FLAG(IsStoreSectionDailyDealsEnabled, StoreSectionDailyDeals)
    HC_FLAG(IsStoreSectionBiweeklyDealsEnabled, StoreSectionBiweeklyDeals)
    HC_FLAG(IsStoreSectionSpecialDealsEnabled, StoreSectionSpecialDeals)
    HC_FLAG(IsStoreSectionContextualDealsEnabled, StoreSectionContextualDeals)
    HC_FLAG(IsPressAndHoldLevelUpEnabled, PressAndHoldLevelUp)
    HC_FLAG(IsTryAgainButtonEnabled, TryAgainButton)
    HC_FLAG(IsMonthlyCardEnabled, MonthlyCard)
    HC_FLAG(IsStoreSectionKickoffSetEnabled, StoreSectionKickoffSet)
    HC_FLAG(IsShareReplayEnabled, ShareReplay)
    HC_FLAG(IsOffersSideBarButtonEnabled, OffersSideBarButton)
    HC_FLAG(IsShareSideBarButtonEnabled, ShareSideBarButton)
    HC_FLAG(IsAccountRecoveryUnlocked, AccountRecovery)
    HC_FLAG(IsRedemptionCodeEnabled, RedemptionCode)
    HC_FLAG(IsTrialHeroEnabled, HeroTrial)
    HC_FLAG(IsEventKingsRoadEnabled, EventKingsRoad)
    HC_FLAG(IsHeroGrowthBundlesEnabled, HeroGrowthBundles)
    HC_FLAG(IsPortraitUnionsEnabled, PortraitUnions)
    HC_FLAG(IsStoreSectionHeroExpPassEnabled, StoreSectionHeroExpPass)
    HC_FLAG(IsFactionTowerEnabled, FactionTower)
#undef HC_FLAG
#define HC_FLAG(Query, flag)                                                                                       \
    bool Query() const { return CheckStage(FeatureFlag::flag); }                                                   \
    bool Query(std::string& lockText) const { return CheckStage(FeatureFlag::flag, lockText, "complete_stage_to_unlock"); }
    HC_FLAG(IsClubScreenEnabled, ClubScreen)
    HC_FLAG(IsCompeteScreenEnabled, CompeteScreen)
    HC_FLAG(IsWorldTowerEnabled, WorldTower)
    HC_FLAG(IsGauntletEnabled, Gauntlet)
    HC_FLAG(IsResetHeroEnabled, ResetHero)
    HC_FLAG(IsGymEnabled, Gym)
    HC_FLAG(IsSummonUnlocked, Summon)
    HC_FLAG(IsFastRewardsEnabled, FastRewardButton)
    HC_FLAG(IsGrayFastRewardsEnabled, GrayFastRewardButton)
    HC_FLAG(IsFriendsUnlocked, Friends)
    HC_FLAG(IsLeaderboardCampaignEnabled, LeaderboardCampaign)
    HC_FLAG(IsPvPArenaEnabled, PvPArena)
    HC_FLAG(IsBountiesEnabled, Bounties)
    HC_FLAG(IsChatScreenEnabled, Chat)
    HC_FLAG(IsStoreEnabled, Store)
    HC_FLAG(IsPvPLegendsEnabled, PvPLegends)
    HC_FLAG(IsChatGlobalEnabled, ChatGlobal)
    HC_FLAG(IsForestRunEnabled, ForestRun)
#undef HC_FLAG
    // clang-format on

    bool IsResonatingCrystalEnabled(std::string& lockText, std::string_view localizationKey) const {
        return CheckStage(FeatureFlag::ResonatingCrystal, lockText, localizationKey);
    }
    // Guilds also ask for a level of the club.
    bool IsGuildEnabled(std::string& lockText) const;
    bool IsGuildEnabled() const;

    // The speed buttons of battles: "4x" or "2x".
    bool IsGameplayTimeScaleButtonEnabled(std::string_view label, std::string& lockText) const;
    bool IsGameplay2xTimeScaleButtonEnabled(std::string& lockText) const;
    bool IsGameplay4xTimeScaleButtonEnabled(std::string& lockText) const;
    bool IsGameplaySkipButtonEnabled(std::string& lockText) const;

    bool IsBountyDispatchAllEnabled() const;
    bool IsGauntletAutoSelectEnabled() const;
    // Whether the stage that opens the idle rewards is the last one won.
    bool IsTimerRewardsUnlockedByOnStage() const;

    bool IsStoreSectionGauntletPassEnabled() const;
    bool IsStoreSectionLimitedOffersEnabled() const;
    // Sections that nothing locks are always open.
    bool IsStoreSectionEnabled(std::string_view sectionId) const;

private:
    std::int32_t UnlockStage(FeatureFlag flag) const;
    // The stage that counts as the player's.
    std::int32_t PlayerStage() const;
    // The stage is won already, but counts only when the player goes on to the next chapter.
    bool OpensWithNextChapter(std::int32_t unlockStage) const;
    std::int32_t VipValue(std::string_view perk) const;
    bool CheckSpeed(std::string_view perk, FeatureFlag flag, std::string_view localizationKey,
                    std::string& lockText) const;

    engine::Subscription playerChanged_;
};

}  // namespace metagame
