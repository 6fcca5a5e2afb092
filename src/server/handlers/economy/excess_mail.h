#pragma once

#include <string>

#include "metagame/economy/currencies/currency.h"

namespace server {

class RouteContext;

// What a player has no room for waits in their mailbox: currency for 30 days, heroes for 7, and what was paid for
// until it is claimed.
enum class Excess { Expires, IsKept };

void MailExcessCurrency(RouteContext& context, const metagame::Currency& excess, Excess rule = Excess::Expires);
void MailExcessHero(RouteContext& context, const std::string& heroKey, Excess rule = Excess::Expires);

}  // namespace server
