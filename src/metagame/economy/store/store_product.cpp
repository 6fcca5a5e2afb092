#include "metagame/economy/store/store_product.h"

#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/economy/store/content_rewards.h"

namespace metagame {

std::vector<Currency> GetPriceCurrencies(const StoreProduct& product) {
    std::vector<Currency> price;
    for (const auto& currency : product.Price.Currencies) price.emplace_back(currency.Type, currency.Amount);
    return price;
}

std::vector<Reward> GetRewards(const StoreProduct& product) {
    return GetRewards(product.Content);
}

ItemList ProductRewardsToItems(MetagameProvider& provider, const StoreProduct& product, bool applyCategoryFilter,
                               bool combine) {
    return RewardEnricher(provider).ToItems(
        GetRewards(product),
        {.ApplyCategoryFilter = applyCategoryFilter, .Combine = combine, .ApplyAvailabilityChecker = !product.IsIap()});
}

}  // namespace metagame
