#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "metagame/economy/seasons/player_season.h"
#include "modules/store/product.h"

namespace ui {

enum class LaneState { Locked, CanCollect, Collected };

// What a hero's tier opens: a free reward and a bundle. A lane that has nothing is left out.
struct GrowthRow {
    std::uint32_t Tier = 0;
    bool IsReached = false;
    std::optional<metagame::Reward> FreeReward = {};
    LaneState FreeState = LaneState::Locked;
    std::shared_ptr<const modules::store::Product> Product = {};
    std::vector<metagame::Reward> ProductRewards = {};
    std::int32_t ProductIndex = 0;  // in the premium lane
    LaneState PremiumState = LaneState::Locked;
};

using FindProduct = std::function<modules::store::ProductRef(const std::string& productId)>;

std::vector<GrowthRow> GetGrowthRows(const metagame::PlayerSeason& season, std::int32_t vipLevel,
                                     const FindProduct& findProduct);
// The number of leading rows that the player is done with and has grown beyond.
int CountPassedRows(const std::vector<GrowthRow>& rows, std::uint32_t score);

}  // namespace ui
