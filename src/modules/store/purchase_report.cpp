/*
 * Sends one event when a purchase is attempted and another when it ends, both with the same random
 * purchase id, by which attempt and outcome can be matched. Nothing records that an outcome was
 * sent, so the caller has to call Succeeded or Failed once.
 */
#include "modules/store/purchase_report.h"

#include <utility>

#include "engine/device/guid.h"
#include "modules/events.h"
#include "protocol/catalog/modules/store/buy_product_attempted.pb.h"
#include "protocol/catalog/modules/store/buy_product_failed.pb.h"
#include "protocol/catalog/modules/store/buy_product_succeeded.pb.h"

namespace modules::store {

using catalog::modules::store::BuyProductAttempted;
using catalog::modules::store::BuyProductFailed;
using catalog::modules::store::BuyProductSucceeded;

// Can be defined here and not in the header, since it is private and only the methods below
// instantiate it.
template <class Event>
Event PurchaseReport::NewEvent() const {
    Event event;
    event.set_purchase_id(purchaseId_);
    event.set_product_id(productId_);
    event.set_placement(placement_);
    return event;
}

PurchaseReport::PurchaseReport(std::string productId, std::string placement)
    : productId_(std::move(productId)), placement_(std::move(placement)), purchaseId_(engine::RandomGuid()) {
    SendEvent(NewEvent<BuyProductAttempted>());
}

void PurchaseReport::Succeeded(bool convertedCurrencies) const {
    auto event = NewEvent<BuyProductSucceeded>();
    event.set_order_id("not_implemented");
    event.set_converted_currencies(convertedCurrencies);
    SendEvent(event);
}

void PurchaseReport::Failed(const std::string& reason) const {
    auto event = NewEvent<BuyProductFailed>();
    event.set_reason(reason);
    SendEvent(event);
}

}  // namespace modules::store
