#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/ordered_map.h"
#include "metagame/economy/rewards/reward.h"

namespace metagame {

// The seasons that the server opens. A running season brings all of this with it.
struct MetagameSeasonsConfig {
    struct PriceConfig {
        base::OrderedMap<std::string, std::int64_t> Currencies;
        std::string Sku;
        FIELDS(Currencies, Sku)
    };
    // What sells an entry of a lane.
    struct ProductConfig {
        std::string SectionId;
        PriceConfig Price;
        std::vector<Reward> Rewards;
        std::int32_t InitialSupply = 0;  // 0: without limit
        float DiscountRatio = 0;
        FIELDS(SectionId, Price, Rewards, InitialSupply, DiscountRatio)
    };
    struct LaneEntryConfig {
        std::string Progress;  // a score, or "default"
        std::vector<Reward> Rewards;
        std::vector<ProductConfig> NewProduct;  // one at most
        FIELDS(Progress, Rewards, NewProduct)
    };
    struct LanesConfig {
        std::vector<LaneEntryConfig> FreeLane;
        std::vector<LaneEntryConfig> PremiumLane;
        FIELDS(FreeLane, PremiumLane)
    };
    struct RewardsConfig {
        LanesConfig BasicRewards;
        LanesConfig ImprovedRewards;
        FIELDS(BasicRewards, ImprovedRewards)
    };
    struct SeasonConfig {
        std::string Kind;
        std::int64_t Duration = 0;  // seconds; 0: without end
        std::int32_t RewardsAmount = 0;
        std::int32_t RewardsFirstScore = 0;
        std::int32_t RewardsScoreStep = 0;
        std::int32_t ImprovedRewardsFrequency = -1;
        std::string LinkedCurrencyType;
        RewardsConfig StaticRewards;
        std::vector<RewardsConfig> PossibleDynamicRewards;
        FIELDS(Kind, Duration, RewardsAmount, RewardsFirstScore, RewardsScoreStep, ImprovedRewardsFrequency,
               LinkedCurrencyType, StaticRewards, PossibleDynamicRewards)
    };

    std::vector<SeasonConfig> Seasons;
    FIELDS(Seasons)
};

}  // namespace metagame
