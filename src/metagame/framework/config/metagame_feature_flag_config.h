#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "battle/simulation/data/named_enum.h"
#include "engine/core/ordered_map.h"

namespace metagame {

// What opens in the course of the campaign.
BATTLE_ENUM(FeatureFlag, std::int32_t, GameplayTimeScaleButton, GameplayQuitButton, NextStageButton,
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
BATTLE_ENUM(AbTestFeature, std::int32_t, IntroMotion)

// When features open, who takes part in tests, and which languages the settings offer.
struct MetagameFeatureFlagConfig {
    using Flag = FeatureFlag;

    // The campaign stage that opens a feature. One that isn't listed stays closed for all of a usual campaign.
    std::int32_t GetEnabledStageId(FeatureFlag flag) const;
    // The player's group in a test; 0 has everything as it was.
    std::int32_t GetABTestGroup(std::string_view playerId, AbTestFeature feature) const;

    engine::OrderedMap<std::string, std::int32_t> StageIds;
    engine::OrderedMap<std::string, std::int32_t> ABTests;  // a group; below 0 splits the players in halves
    std::vector<std::string> AvailableLanguages;

    BATTLE_FIELDS(StageIds, ABTests, AvailableLanguages)
};

}  // namespace metagame
