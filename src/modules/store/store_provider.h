#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "modules/module_client.h"
#include "modules/store/product.h"

namespace google::protobuf {
template <typename Element>
class RepeatedPtrField;
}
namespace protos {
class Order;
class StoreAuthenticateOrCreateHookResponse;
}  // namespace protos

namespace modules::store {

// Bought, and kept by the server until the game claims it.
struct Order {
    std::string Id;
    std::string ProductId;
    bool Claimed = false;
};

struct SKUPrice {
    std::string Price;
    std::string Fallback;  // what to show when there is no better text
};

// The catalogue as the server last told it, each part replaced as a whole.
struct Store {
    // Null when there is none; the first if there are several.
    ProductRef GetProduct(std::string_view productId) const;

    std::vector<ProductRef> Products;
    std::vector<std::string> Sections;  // metadata alone: products name their section
    std::map<std::string, SKUPrice> SKUs;
    std::map<std::string, std::string, std::less<>> FallbackPrices;  // by SKU; they come with the products
    std::vector<Order> PendingOrders;
};

// Keeps the catalogue. It is fetched only when somebody asks; a failure leaves it as it was.
class StoreProvider final : public ModuleClient {
public:
    using Outcome = engine::Task<std::optional<session::MetagameError>>;

    explicit StoreProvider(session::IMetagameRequestHandler& queue) : ModuleClient(queue) {}

    const Store& GetStore() const { return store_; }

    // The store's share of a log-in.
    void OnAuthenticateCreate(const protos::StoreAuthenticateOrCreateHookResponse& response);

    // Fetch the catalogue and the pending orders, the second one also what products for real money cost.
    Outcome GetStoreContent();
    Outcome GetStoreContentAndBaseSKUs();
    Outcome GetPendingOrders();

    // There are new SKU prices.
    engine::Event<> PricesAvailable;

private:
    void SetContent(const protos::StoreContent& content);
    void SetPendingOrders(const google::protobuf::RepeatedPtrField<protos::Order>& orders);

    Store store_;
};

}  // namespace modules::store
