#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "metagame/economy/currencies/currency.h"

namespace server {

class RouteContext;

// What the player holds of a currency.
std::int64_t GetBalance(RouteContext& context, std::string_view type);
// Takes a price, whole, or refuses the request when the player can't pay it.
void Spend(RouteContext& context, const std::vector<metagame::Currency>& price);
inline void Spend(RouteContext& context, const metagame::Currency& price) {
    Spend(context, std::vector{price});
}
// Takes what the player should not have, also into debt.
void TakeBack(RouteContext& context, const metagame::Currency& currency);
// Adds to a balance. What goes beyond the currency's limit waits in the player's mailbox.
void Earn(RouteContext& context, const metagame::Currency& earned);

// How many heroes the player has room for.
std::int64_t GetHeroSlots(RouteContext& context);

}  // namespace server
