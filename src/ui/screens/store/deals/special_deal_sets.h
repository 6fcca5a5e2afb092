#pragma once

#include "metagame/economy/store/metagame_store_cache.h"

namespace ui {

// The section of the special deals, told apart.
struct SpecialDealSets {
    explicit SpecialDealSets(const metagame::ProductList& section);

    // Either may be null.
    modules::store::ProductRef DailySet, CompleteSet;
    metagame::ProductList Deals;  // all that are no set
};

}  // namespace ui
