/*
 * Looks up the numbers for enhancing gear in tables by tier and, within a tier, by level. Lookups
 * go through Clamped, so an index outside a table gives its nearest entry, while an empty table
 * throws. GetMaxExp and GetLevel search the totals from the end instead, and GetMaxExp bounds what
 * Wardrobe::PlanEnhancement may add.
 */
#include "metagame/heroes/gear/metagame_gear_config.h"

#include <algorithm>
#include <stdexcept>

#include "metagame/framework/config/configuration.h"

namespace metagame {

namespace {

// The entry, or the nearest there is.
template <class T>
const T& Clamped(const std::vector<T>& list, std::int32_t index) {
    // Without this the upper bound would be -1, below the lower one, which std::clamp doesn't
    // allow. In a list of 4, index -1 gives entry 0 and index 9 gives entry 3.
    if (list.empty()) throw std::out_of_range("The gear configuration has an empty table.");
    return list[static_cast<std::size_t>(std::clamp(index, 0, static_cast<std::int32_t>(list.size()) - 1))];
}

template <class T>
const T& ForTier(const std::vector<T>& list, TierType tier) {
    return Clamped(list, static_cast<std::int32_t>(tier));
}

}  // namespace

std::int32_t MetagameGearConfig::GetMaxLevel(TierType tier) const {
    return ForTier(Enhancement.MaxLevelPerTier, tier);
}

std::int32_t MetagameGearConfig::GetEnhancementPoints(TierType tier) const {
    return ForTier(Enhancement.PointsPerTier, tier);
}

std::int32_t MetagameGearConfig::GetTokenEnhancementPoints(std::string_view tokenType) const {
    const auto token = std::ranges::find(Enhancement.PointsPerToken, tokenType, &PointsPerTokenConfig::TokenType);
    // An unknown token is worth nothing and isn't an error.
    return token == Enhancement.PointsPerToken.end() ? 0 : token->TokenPoints;
}

const std::vector<std::int32_t>& MetagameGearConfig::GetLevelUpExpList(TierType tier) const {
    return ForTier(Enhancement.LevelUpExpPerTier, tier);
}

const std::vector<std::int32_t>& MetagameGearConfig::GetTotalLevelUpExpList(TierType tier) const {
    return ForTier(Enhancement.TotalLevelUpExpPerTier, tier);
}

std::int32_t MetagameGearConfig::GetLevelUpExp(TierType tier, std::int32_t level) const {
    return Clamped(GetLevelUpExpList(tier), level);
}

std::int32_t MetagameGearConfig::GetTotalLevelUpExp(TierType tier, std::int32_t level) const {
    return Clamped(GetTotalLevelUpExpList(tier), level);
}

std::int32_t MetagameGearConfig::GetMaxExp(TierType tier) const {
    const std::vector<std::int32_t>& totals = GetTotalLevelUpExpList(tier);
    // Zeros at the end stand for levels that don't exist, so they are skipped: {100, 300, 0} gives
    // 300.
    const auto last = std::find_if(totals.rbegin(), totals.rend(), [](std::int32_t total) { return total > 0; });
    return last == totals.rend() ? 0 : *last;
}

std::int32_t MetagameGearConfig::GetLevel(TierType tier, std::int32_t exp) const {
    const std::vector<std::int32_t>& totals = GetTotalLevelUpExpList(tier);
    const auto reached =
        std::find_if(totals.rbegin(), totals.rend(), [exp](std::int32_t total) { return total > 0 && exp >= total; });
    // The distance to rend() is the index found plus one. With {100, 300, 0}, 150 stops at index 0
    // and gives level 1, 300 gives 2, and 99 finds nothing and gives 0.
    return static_cast<std::int32_t>(totals.rend() - reached);
}

Currency MetagameGearConfig::GetLevelUpCost(std::int64_t exp) const {
    return Currency(Enhancement.CostPerExp).Multiply(exp);
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameGearConfig>;
