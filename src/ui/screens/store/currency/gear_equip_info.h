#pragma once

#include "metagame/economy/items/iitem.h"
#include "modules/store/product.h"
#include "ui/framework/forward.h"

namespace ui {

// The grown heroes whom the gear that a product sells would improve: those of its faction first, the highest levels
// first within each faction. None for any other product.
metagame::ListedItems GetHeroesImprovedBy(const modules::store::Product& product, metagame::MetagameProvider& provider);

}  // namespace ui
