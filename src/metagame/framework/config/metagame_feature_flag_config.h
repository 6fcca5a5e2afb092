#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/named_enum.h"
#include "base/ordered_map.h"

namespace metagame {

// What opens in the course of the campaign.
NAMED_ENUM(FeatureFlag, std::int32_t, GameplayTimeScaleButton, GameplayQuitButton, NextStageButton,
           GameplayDefeatActions, ClubScreen, CompeteScreen, WorldTower, Gauntlet, ResonatingCrystal, ResetHero, Guild,
           Library, Gym, Summon, FastRewardButton, GrayFastRewardButton, ClubCustomization, TimerRewards, Friends,
           Portraits, LeaderboardCampaign, PvPArena, Bounties, BountiesDispatchAll, StoreSectionDefault,
           StoreSectionDiamondShop, StoreSectionAdvancementRewards, StoreSectionDailyDeals, StoreSectionBiweeklyDeals,
           StoreSectionSpecialDeals, StoreSectionContextualDeals, StoreSectionGauntletPass, StoreSectionLimitedOffers,
           Chat, PressAndHoldLevelUp, TryAgainButton, Store, MonthlyCard, Gameplay4xTimeScaleButton,
           StoreSectionKickoffSet, ShareReplay, PvPLegends, OffersSideBarButton, ShareSideBarButton, AccountRecovery,
           RedemptionCode, HeroTrial, ChatGlobal, EventKingsRoad, ForestRun, HeroGrowthBundles, PortraitUnions,
           StoreSectionHeroExpPass, GauntletAutoSelect, FactionTower)

// What only some players get, to learn whether it does them good.
NAMED_ENUM(AbTestFeature, std::int32_t, IntroMotion)

// When features open, who takes part in tests, and which languages the settings offer.
struct MetagameFeatureFlagConfig {
    using Flag = FeatureFlag;

    // The campaign stage that opens a feature. One that isn't listed stays closed for all of a usual campaign.
    std::int32_t GetEnabledStageId(FeatureFlag flag) const;
    // The player's group in a test; 0 has everything as it was.
    std::int32_t GetABTestGroup(std::string_view playerId, AbTestFeature feature) const;

    base::OrderedMap<std::string, std::int32_t> StageIds;
    base::OrderedMap<std::string, std::int32_t> ABTests;  // a group; below 0 splits the players in halves
    std::vector<std::string> AvailableLanguages;

    FIELDS(StageIds, ABTests, AvailableLanguages)
};

}  // namespace metagame
