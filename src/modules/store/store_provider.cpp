/*
 * Turns the server's answers into the one Store that the game reads. A fetch awaits its answer,
 * returns an error before it touches anything, and otherwise replaces its parts of the store
 * through SetContent and SetPendingOrders. A log-in brings the content only. SKU prices come with
 * GetStoreContentAndBaseSKUs alone and outlive the other updates.
 */
#include "modules/store/store_provider.h"

#include <fmt/format.h>
#include <google/protobuf/empty.pb.h>

#include <algorithm>

#include "modules/events.h"
#include "protocol/catalog/modules/store/store_content_updated.pb.h"
#include "protocol/routes/store.h"
#include "protocol/store/get_pending_orders_response.pb.h"
#include "protocol/store/get_store_content_and_base_skus_response.pb.h"
#include "protocol/store/get_store_content_response.pb.h"
#include "protocol/store/store_authenticate_or_create_hook_response.pb.h"
#include "session/dispatch/thread_dispatcher.h"

namespace modules::store {

using google::protobuf::Empty;
using session::MetagameError;

namespace {

// Lists the ids in the order of the catalogue. Called after SetContent, or it would report the
// previous products.
catalog::modules::store::StoreContentUpdated ContentUpdated(const Store& store) {
    catalog::modules::store::StoreContentUpdated event;
    for (const ProductRef& product : store.Products) event.add_product_ids(product->Id);
    return event;
}

}  // namespace

ProductRef Store::GetProduct(std::string_view productId) const {
    const auto product =
        std::ranges::find(Products, productId, [](const ProductRef& each) { return std::string_view(each->Id); });
    return product == Products.end() ? nullptr : *product;
}

void StoreProvider::OnAuthenticateCreate(const protos::StoreAuthenticateOrCreateHookResponse& response) {
    SetContent(response.store_content());
}

StoreProvider::Outcome StoreProvider::GetStoreContent() {
    auto request = Refresh<routes::GetStoreContent>(Empty());
    const auto answer = co_await request;
    if (!answer) co_return answer.Error;
    SetContent(answer.Value->store_content());
    SetPendingOrders(answer.Value->pending_orders());
    SendEvent(ContentUpdated(store_));
    co_return std::nullopt;
}

StoreProvider::Outcome StoreProvider::GetStoreContentAndBaseSKUs() {
    auto request = Refresh<routes::GetStoreContentAndBaseSKUs>(Empty());
    const auto answer = co_await request;
    if (!answer) co_return answer.Error;
    std::map<std::string, SKUPrice> prices;
    for (const protos::ProductSKU& sku : answer.Value->base_product_skus()) {
        const SKUPrice price{fmt::format("{}", sku.reference_price()), sku.fallback_price()};
        // A second price for a SKU ends the fetch here, while prices is still a local map, so the
        // store keeps its old content, prices and orders.
        if (!prices.emplace(sku.sku(), price).second) {
            co_return MetagameError{"invalid-store", "The store has two prices for " + sku.sku(), {}};
        }
    }
    SetContent(answer.Value->store_content());
    store_.SKUs = std::move(prices);
    // Raised through the dispatcher, by when the provider may be gone: life is asked before the
    // event is touched. The prices are in store_ already, so a handler finds the new ones.
    session::ThreadDispatcher::Default()->Dispatch([this, life = Life()] {
        if (!life.IsCancelled()) PricesAvailable.Raise();
    });
    SetPendingOrders(answer.Value->pending_orders());
    SendEventLater(ContentUpdated(store_));
    co_return std::nullopt;
}

StoreProvider::Outcome StoreProvider::GetPendingOrders() {
    auto request = Refresh<routes::GetPendingOrders>(Empty());
    const auto answer = co_await request;
    if (!answer) co_return answer.Error;
    SetPendingOrders(answer.Value->pending_orders());
    co_return std::nullopt;
}

// Leaves SKUs as it is, since this message brings only fallback prices. When a SKU comes twice,
// try_emplace keeps the first: "0.99" followed by "1.99" leaves "0.99".
void StoreProvider::SetContent(const protos::StoreContent& content) {
    store_.Products = ToProducts(content);
    store_.FallbackPrices.clear();
    for (const auto& sku : content.product_skus()) store_.FallbackPrices.try_emplace(sku.sku(), sku.fallback_price());
    store_.Sections.clear();
    for (const protos::StoreSection& section : content.sections()) store_.Sections.push_back(section.metadata());
}

void StoreProvider::SetPendingOrders(const google::protobuf::RepeatedPtrField<protos::Order>& orders) {
    // Claimed orders are kept too, with their flag, so whoever delivers them has to look at
    // Claimed.
    store_.PendingOrders.clear();
    for (const protos::Order& order : orders) {
        // Others are not for the game to deliver.
        if (order.has_metagame_order())
            store_.PendingOrders.push_back({order.id(), order.product_id(), order.claimed()});
    }
}

}  // namespace modules::store
