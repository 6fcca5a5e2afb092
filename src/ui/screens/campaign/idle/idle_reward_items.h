#pragma once

#include <cstdint>
#include <string_view>

#include "ui/framework/forward.h"

namespace ui {

// Gives the share of a currency that the VIP level has added a tile of its own, at the end of the list.
void SeparateVipItem(metagame::ListedItems& items, std::string_view currencyType, std::int32_t bonusPercent);

// Gold, hero experience and dust come first; otherwise the order stays.
void SortIdleRewards(metagame::ListedItems& items);

}  // namespace ui
