#pragma once

#include <deque>

#include "metagame/economy/currencies/currency.h"

namespace metagame {
class Gear;
struct MetagameTimeConsumableConfig;
}  // namespace metagame

namespace ui {

// Whether it is kept in the bag; the others have a wallet or a screen of their own.
bool IsInventoryItem(const metagame::IItem& item);

// What the bag shows of a pocket: dust, then hours of idle rewards by kind and the longest first, then the rest by
// type.
metagame::ListedItems ListInventoryCurrencies(const std::deque<metagame::Currency>& pocket,
                                              const metagame::MetagameTimeConsumableConfig& consumables);
// The highest tier first, and within it the strongest.
metagame::ListedItems ListInventoryGear(std::vector<std::shared_ptr<metagame::Gear>> gear);

}  // namespace ui
