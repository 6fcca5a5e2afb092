#pragma once

#include "metagame/economy/store/metagame_store_cache.h"

namespace ui {

// The packs of gems on sale: each in its double form for as long as that can be bought.
metagame::ProductList PairDiamondPacks(metagame::ProductList packs, const metagame::ProductList& doubles);

inline metagame::ProductList GetDiamondPacks(const metagame::MetagameStoreCache& store) {
    return PairDiamondPacks(store.GetProductsBySectionId("diamond_shop"),
                            store.GetProductsBySectionId("diamond_shop_double"));
}

}  // namespace ui
