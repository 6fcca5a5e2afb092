#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "metagame/economy/store/consume_currency.h"
#include "metagame/economy/store/store_offer.h"
#include "metagame/economy/store/store_product.h"
#include "metagame/framework/metagame_cache.h"

namespace google::protobuf {
template <typename Element>
class RepeatedPtrField;
}
namespace modules::store {
struct Store;
}
namespace protos {
class CustomizeBundleArgs;
}

namespace metagame {

using ProductList = std::vector<modules::store::ProductRef>;

// The store as it was last loaded: products by section, and the sections that are renewed from time to time.
class MetagameStoreCache final : public MetagameCache {
public:
    // Counts a load for as long as it is held.
    class LoadingRelease {
    public:
        explicit LoadingRelease(std::shared_ptr<int> counter) : counter_(std::move(counter)) { ++*counter_; }
        LoadingRelease(LoadingRelease&&) = default;
        ~LoadingRelease() {
            if (counter_) --*counter_;
        }

    private:
        std::shared_ptr<int> counter_;
    };

    using MetagameCache::MetagameCache;

    std::size_t Count() const override { return products_.size(); }
    void UpdateCache(const modules::store::Store& store,
                     const google::protobuf::RepeatedPtrField<protos::DataStoreOffer>& offers);
    // Forgets the store: it is loaded anew.
    void ClearCache();
    // What is there stays until the next load, which is due at once. Loads that are under way no longer count.
    void Invalidate();

    bool HasCachedStore() const { return isLoaded_; }
    bool IsLoading() const { return *loading_ > 0; }
    bool ShouldRefresh() const { return !IsLoading() && (!isLoaded_ || isInvalidated_); }
    [[nodiscard]] LoadingRelease SetIsLoading() { return LoadingRelease(loading_); }

    // The server holds purchases that are not delivered yet; they have been, and the player has not been told.
    bool HasPendingOrders() const { return hasPendingOrders_; }
    bool HasClaimedPendingOrders() const { return hasClaimedPendingOrders_; }
    void ClearPendingOrders() { SetPendingOrders(false, true); }
    void ClearClaimedPendingOrders() { SetPendingOrders(hasPendingOrders_, false); }

    const ProductList& GetAllProducts() const { return products_; }
    // Null when there is none.
    modules::store::ProductRef GetProduct(std::string_view productId) const;
    const ProductList& GetProductsBySectionId(const std::string& sectionId) const;
    // What can be bought now, the deals that end first before the others.
    ProductList GetValidContextualDeals(const std::string& sectionId) const;
    bool HasAnyProductOnSectionId(const std::string& sectionId) const;
    bool HasAnySupplyOnSection(const std::string& sectionId) const;
    // A section that isn't renewed is an offer without end and without a cost.
    StoreOffer GetStoreOffer(std::string_view offerId) const;
    // A price in real money as a text, or the key of one.
    std::string GetPriceForSku(std::string_view sku) const;

    // From now on the product holds and costs what the player has chosen.
    void CustomizeBundle(const protos::CustomizeBundleArgs& args);
    void OptResetOffer(const std::string& offerId, std::int64_t now, std::int64_t sameDayMidnight);
    // Only tells what it would cost and give.
    std::optional<ConsumedCurrency> OptConsumeCurrency(const protos::ConsumeCurrencyArgs& args) const;

private:
    void SetPendingOrders(bool hasPending, bool hasClaimed) {
        hasPendingOrders_ = hasPending;
        hasClaimedPendingOrders_ = hasClaimed;
        NotifyObservers();
    }

    ProductList products_;
    std::unordered_map<std::string, ProductList> bySection_;
    std::vector<StoreOffer> offers_;
    std::map<std::string, std::string, std::less<>> skuPrices_;
    bool isLoaded_ = false;
    bool isInvalidated_ = true;
    bool hasPendingOrders_ = false;
    bool hasClaimedPendingOrders_ = false;
    std::shared_ptr<int> loading_ = std::make_shared<int>(0);
};

}  // namespace metagame
