/*
 * Answers what the screens and quests ask of a product: its price, its rewards as items, its label
 * and the quest steps it counts for. It also builds products from the configuration in the same
 * shape as those of the catalogue, so the other functions work on both.
 */
#include "metagame/economy/store/store_product.h"

#include "foundation/localization/localization_extensions.h"
#include "metagame/economy/items/items.h"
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

ListedItems ProductRewardsToItems(MetagameProvider& provider, const StoreProduct& product, bool applyCategoryFilter,
                                  bool combine) {
    // The availability check stays off whatever the caller passes; only the category filter and
    // combining are open to choice.
    return RewardEnricher(provider).ToItems(
        GetRewards(product),
        {.ApplyCategoryFilter = applyCategoryFilter, .Combine = combine, .ApplyAvailabilityChecker = false});
}

// The result is either a text key or finished text. A real-money product without a price text gets
// the key "price_buy", and one with several currencies shows them all, two spaces apart.
std::string GetPriceIap(const StoreProduct& product) {
    if (IsFree(product)) return "price_free";
    if (product.IsIap()) return product.FallbackPrice.empty() ? "price_buy" : product.FallbackPrice;
    std::string text;
    for (const Currency& currency : GetPriceCurrencies(product)) {
        if (!text.empty()) text += "  ";
        text += GetTextAssetTag(currency) + " " + foundation::ToLongNumber(currency.Amount(), true);
    }
    return text;
}

std::vector<std::string_view> GetQuestSteps(std::string_view sectionId) {
    // The views point to string literals, which live as long as the program, so callers may keep
    // them. A purchase in a special shop counts for the general step as well as its own; an
    // unlisted section counts for none.
    if (sectionId == "main_store" || sectionId == "disband_store") return {"buy_item_on_store_n_times"};
    if (sectionId == "gauntlet_store") return {"buy_item_on_store_n_times", "buy_item_on_gauntlet_store_n_times"};
    if (sectionId == "guild_store") return {"buy_item_on_store_n_times", "buy_item_on_guild_store_n_times"};
    return {};
}

modules::store::ProductRef ToProduct(const MetagameStoreConfig::StoreProductConfig& config) {
    auto product = std::make_shared<StoreProduct>();
    product->Id = config.Id;
    product->SectionId = config.SectionId;
    for (const auto& [type, amount] : config.Price.Currencies) product->Price.Currencies.push_back({type, amount});
    product->Content = ToContent(config.Rewards);
    product->Metadata.assign(config.Metadata.begin(), config.Metadata.end());
    product->DiscountRatio = config.DiscountRatio;
    product->InitialSupply = product->Supply = config.InitialSupply;
    // An InitialSupply of 0 means no limit, so the flag has to be false there: HasSupplies would
    // otherwise take a Supply of 0 for sold out.
    product->IsSupplyLimited = config.InitialSupply > 0;
    return product;
}

}  // namespace metagame
