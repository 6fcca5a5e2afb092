#pragma once

namespace server {

class RouteContext;

// All that the player has paid and not got back.
double GetMoneySpent(RouteContext& context);
// Gives back the player's last payment, and takes the gems and VIP points that it brought, also into debt. False when
// there is none.
bool RefundLastPayment(RouteContext& context);

}  // namespace server
