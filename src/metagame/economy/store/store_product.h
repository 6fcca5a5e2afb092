#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "metagame/economy/currencies/currency.h"
#include "metagame/economy/items/iitem.h"
#include "metagame/economy/rewards/reward.h"
#include "metagame/economy/store/metagame_store_config.h"
#include "modules/store/product.h"

// What the game asks of a product.
namespace metagame {

class MetagameProvider;
using StoreProduct = modules::store::Product;

std::vector<Currency> GetPriceCurrencies(const StoreProduct& product);
std::vector<Reward> GetRewards(const StoreProduct& product);
// For the screens. Whoever pays real money gets everything, whatever event is running.
ListedItems ProductRewardsToItems(MetagameProvider& provider, const StoreProduct& product,
                                  bool applyCategoryFilter = true, bool combine = false);

inline bool IsFree(const StoreProduct& product) {
    return product.Price.Currencies.empty() && !product.IsIap();
}
inline bool HasSupplies(const StoreProduct& product) {
    return !product.IsSupplyLimited || product.Supply > 0;
}
inline bool HasAvailability(const StoreProduct& product, std::int64_t now) {
    return !product.IsTimeLimited || (product.AvailabilityStart <= now && now <= product.AvailabilityEnd);
}
// Seconds until it is no longer offered.
inline std::int64_t GetRefreshTimer(const StoreProduct& product, std::int64_t now) {
    return product.AvailabilityEnd - now;
}
inline bool IsHot(const StoreProduct& product) {
    return product.DiscountRatio < 0;
}

// The steps by which quests count a purchase in that section.
std::vector<std::string_view> GetQuestSteps(std::string_view sectionId);

// What a product costs, for a label: real money as the server tells it, currencies with their icons, or the key of
// "Free".
std::string GetPriceIap(const StoreProduct& product);
// A product that the configuration describes instead of the catalogue, as the VIP shop shows it.
modules::store::ProductRef ToProduct(const MetagameStoreConfig::StoreProductConfig& config);

// Texts of the store's sections.
inline std::string GetSectionName(const std::string& sectionId) {
    return "store_section_" + sectionId + "_name";
}
inline std::string GetSectionTitle(const std::string& sectionId) {
    return "store_section_" + sectionId + "_view_title";
}

}  // namespace metagame
