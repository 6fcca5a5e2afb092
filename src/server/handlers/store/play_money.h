#pragma once

#include <string>

namespace server {

class RouteContext;

// All that the player has paid and not got back.
double GetMoneySpent(RouteContext& context);
// Gives back the player's last payment, and takes the gems and VIP points that it brought, also into debt. False when
// there is none.
bool RefundLastPayment(RouteContext& context);

// What was paid for a season and not delivered yet takes effect now. A pass belongs to the season that ran when it was
// bought, not to the one after it.
void DeliverToSeason(RouteContext& context, const std::string& kind);

}  // namespace server
