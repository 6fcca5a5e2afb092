/*
 * Keeps the last loaded store in memory and answers questions about its products, sections, offers
 * and prices. UpdateCache replaces the whole picture and marks it current; Invalidate makes a new
 * load due while the old data stays readable, and ClearCache drops the products and offers as
 * well. The product list and the section lists refer to the same products, so a change to one
 * shows in both. Methods that alter what the player sees notify the observers at their end.
 */
#include "metagame/economy/store/metagame_store_cache.h"

#include <algorithm>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/store/content_rewards.h"
#include "metagame/economy/store/custom_bundle.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "modules/store/store_provider.h"
#include "protocol/consume_currency.pb.h"
#include "protocol/customize_bundle.pb.h"
#include "protocol/data_store.pb.h"

namespace metagame {

using modules::store::ProductRef;

void MetagameStoreCache::UpdateCache(const modules::store::Store& store,
                                     const google::protobuf::RepeatedPtrField<protos::DataStoreOffer>& offers) {
    products_ = store.Products;
    skuPrices_ = store.FallbackPrices;
    // Emptied first, or products of the previous load would pile up in their sections.
    bySection_.clear();
    for (const ProductRef& product : products_) bySection_[product->SectionId].push_back(product);
    offers_.clear();
    for (const protos::DataStoreOffer& offer : offers)
        offers_.emplace_back(offer, Provider().ConfigCache().StoreConfig());
    // With both flags set this way ShouldRefresh stays false until the cache is invalidated or
    // cleared.
    isLoaded_ = true;
    isInvalidated_ = false;
    // A load between the claim and the notice must not cost the player the notice.
    SetPendingOrders(!store.PendingOrders.empty(), hasClaimedPendingOrders_);
}

// Leaves the notice about claimed orders alone, and doesn't notify observers.
void MetagameStoreCache::ClearCache() {
    Invalidate();
    isLoaded_ = false;
    products_.clear();
    bySection_.clear();
    offers_.clear();
    hasPendingOrders_ = false;
}

void MetagameStoreCache::Invalidate() {
    isInvalidated_ = true;
    // A new counter instead of a reset to zero: a LoadingRelease still held counts down the old
    // one, so it can't push the new count below zero.
    loading_ = std::make_shared<int>(0);
}

ProductRef MetagameStoreCache::GetProduct(std::string_view productId) const {
    const auto product =
        std::ranges::find(products_, productId, [](const ProductRef& each) -> const std::string& { return each->Id; });
    return product == products_.end() ? nullptr : *product;
}

const ProductList& MetagameStoreCache::GetProductsBySectionId(const std::string& sectionId) const {
    static const ProductList none;
    const auto section = bySection_.find(sectionId);
    return section == bySection_.end() ? none : section->second;
}

ProductList MetagameStoreCache::GetValidContextualDeals(const std::string& sectionId) const {
    // A copy, because the filtering and sorting below must not touch the cached section.
    ProductList deals = GetProductsBySectionId(sectionId);
    const std::int64_t now = Provider().SafeClock().Now();
    std::erase_if(deals, [=](const ProductRef& deal) { return !HasSupplies(*deal) || !HasAvailability(*deal, now); });
    // Stable, so deals that end at the same time keep the order of the store.
    std::ranges::stable_sort(deals, {}, [](const ProductRef& deal) { return deal->AvailabilityEnd; });
    return deals;
}

// Looks at availability alone: a product that is sold out still counts here. HasAnySupplyOnSection
// asks the other half.
bool MetagameStoreCache::HasAnyProductOnSectionId(const std::string& sectionId) const {
    const std::int64_t now = Provider().SafeClock().Now();
    return std::ranges::any_of(GetProductsBySectionId(sectionId),
                               [=](const ProductRef& product) { return HasAvailability(*product, now); });
}

bool MetagameStoreCache::HasAnySupplyOnSection(const std::string& sectionId) const {
    return std::ranges::any_of(GetProductsBySectionId(sectionId),
                               [](const ProductRef& product) { return HasSupplies(*product); });
}

StoreOffer MetagameStoreCache::GetStoreOffer(std::string_view offerId) const {
    const auto offer = std::ranges::find(offers_, offerId, &StoreOffer::OfferId);
    return offer == offers_.end() ? StoreOffer(std::string(offerId)) : *offer;
}

std::string MetagameStoreCache::GetPriceForSku(std::string_view sku) const {
    // An empty SKU means free, while an unknown SKU or one with an empty text falls back to the
    // general key.
    if (sku.empty()) return "price_free";
    const auto price = skuPrices_.find(sku);
    return price == skuPrices_.end() || price->second.empty() ? "price_buy" : price->second;
}

void MetagameStoreCache::CustomizeBundle(const protos::CustomizeBundleArgs& args) {
    const ProductRef product = GetProduct(args.productid());
    if (!product) return;
    const auto bundle = CustomBundle::Get(ReadMetadata<ContextualDealMetadata>(product->Metadata), args);
    if (!bundle) return;
    // Writes to the shared product, so the section lists show the choice without being rebuilt.
    product->Content = ToContent(bundle->Rewards);
    if (bundle->Price) product->Price = *bundle->Price;
    // Has to follow the new price, because the text is looked up by its SKU.
    product->FallbackPrice = GetPriceForSku(product->Price.SKU);
    NotifyObservers();
}

void MetagameStoreCache::OptResetOffer(const std::string& offerId, std::int64_t now, std::int64_t sameDayMidnight) {
    const auto offer = std::ranges::find(offers_, offerId, &StoreOffer::OfferId);
    if (offer != offers_.end()) offer->CountReset(now, sameDayMidnight);
    NotifyObservers();
}

std::optional<ConsumedCurrency> MetagameStoreCache::OptConsumeCurrency(const protos::ConsumeCurrencyArgs& args) const {
    return ConsumedCurrency::Get(args, Provider().ConfigCache().StoreConfig(),
                                 Provider().CurrenciesCache().GetCurrencyAmount(args.currencytype()));
}

}  // namespace metagame
