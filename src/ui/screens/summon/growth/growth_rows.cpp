/*
 * Builds the rows of a season's reward track from its configuration and the player's progress, and
 * finds the row to scroll to. GetGrowthRows fills the tier and the free lane and leaves the
 * premium lane to AddBundle; CountPassedRows reads the states that both have set.
 */
#include "ui/screens/summon/growth/growth_rows.h"

#include <algorithm>

#include "engine/core/log.h"
#include "metagame/economy/store/store_product.h"
#include "metagame/economy/store/store_product_creation_data.h"

namespace ui {

namespace {

LaneState ToLaneState(bool isCollected, bool isReached) {
    return isCollected ? LaneState::Collected : isReached ? LaneState::CanCollect : LaneState::Locked;
}

void AddBundle(GrowthRow& row, const metagame::RewardLane& lane, const FindProduct& findProduct) {
    // A product already made is looked up by its id. If that gives nothing, the lane's NewProduct
    // is used, and without one the row keeps no product and stays Locked.
    if (lane.HasCreatedProduct()) row.Product = findProduct(lane.ProductId);
    if (row.Product) {
        row.ProductRewards = metagame::GetRewards(*row.Product);
    } else {
        if (lane.HasCreatedProduct() || !lane.HasProduct()) engine::LogWarning("premiumLaneProduct is null, fix it");
        if (!lane.HasProduct()) return;
        row.Product = lane.NewProduct;
        row.ProductRewards = lane.NewProduct->Rewards;
    }
    std::erase_if(row.ProductRewards, [](const metagame::Reward& reward) { return reward.Type == "vip_exp"; });
    row.PremiumState = ToLaneState(row.Product->Supply < 1, row.IsReached);
}

}  // namespace

std::vector<GrowthRow> GetGrowthRows(const metagame::PlayerSeason& season, std::int32_t vipLevel,
                                     const FindProduct& findProduct) {
    constexpr std::int32_t RowsForAll = 4, VipLevelForMore = 5;
    const metagame::PlayerSeasonConfig& config = season.Config;
    const metagame::RewardsLane& lanes = config.Rewards.BasicRewards;
    // With 7 rewards, VIP level 4 gets 4 rows and level 5 gets all 7.
    const std::int32_t count =
        vipLevel < VipLevelForMore ? std::min(RowsForAll, config.RewardsAmount) : config.RewardsAmount;
    std::vector<GrowthRow> rows;
    for (std::int64_t i = 0; i < count; ++i) {
        GrowthRow& row = rows.emplace_back();
        row.Tier = config.GetRewardsScore(i);
        row.IsReached = season.Score >= row.Tier;
        if (const auto& free = lanes.GetFreeLaneRewards(row.Tier); !free.empty()) row.FreeReward = free.front();
        // The index counts collected rows from the start: at 2, rows 0 and 1 are Collected.
        row.FreeState = ToLaneState(i < season.CollectedRewardsIndex, row.IsReached);
        if (const metagame::RewardLane* lane = lanes.GetPremiumRewardLane(row.Tier)) {
            // The subtraction needs lane to point into Entries().
            row.ProductIndex = static_cast<std::int32_t>(lane - lanes.PremiumLane.Entries().data());
            AddBundle(row, *lane, findProduct);
        }
    }
    return rows;
}

int CountPassedRows(const std::vector<GrowthRow>& rows, std::uint32_t score) {
    const auto open = std::ranges::find_if(rows, [score](const GrowthRow& row) {
        const bool isForSale = row.Product && row.PremiumState != LaneState::Collected;
        // A score equal to the tier stops the count: tiers 3, 4 and 5, all collected, with score 5
        // give 2.
        return row.FreeState != LaneState::Collected || score <= row.Tier || isForSale;
    });
    return static_cast<int>(open - rows.begin());
}

}  // namespace ui
