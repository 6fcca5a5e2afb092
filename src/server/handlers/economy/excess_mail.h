#pragma once

#include <string>

#include "metagame/economy/currencies/currency.h"

namespace server {

class RouteContext;

// What a player has no room for waits in their mailbox: currency for 30 days, heroes for 7.
void MailExcessCurrency(RouteContext& context, const metagame::Currency& excess);
void MailExcessHero(RouteContext& context, const std::string& heroKey);

}  // namespace server
