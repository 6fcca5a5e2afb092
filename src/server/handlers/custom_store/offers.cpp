#include "protocol/claim_pending_orders.pb.h"
#include "protocol/get_store_offers.pb.h"
#include "server/route.h"

namespace server {

// No offers are scheduled yet, and no order is ever left pending.
const Serve<routes::ScheduleOffers> scheduleOffers([](RouteContext&, const protos::DefaultArgs&) {});
const Serve<routes::GetStoreOffers> getStoreOffers([](RouteContext&, const protos::DefaultArgs&) {});
const Serve<routes::ClaimPendingOrders> claimPendingOrders([](RouteContext&, const protos::DefaultArgs&) {});

}  // namespace server
