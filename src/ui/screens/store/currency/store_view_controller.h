#pragma once

#include "ui/screens/store/offers/store_holder.h"

namespace ui {

// Where the currencies that are earned by playing are spent: a tab for each.
class StoreViewController final : public StoreHolder {
public:
    enum class Tab { Store, Disband, Gauntlet, Guild };

    using StoreHolder::StoreHolder;

    // Before or after the push. Nothing happens for a tab that the player doesn't have.
    void ShowTab(Tab tab);
};

}  // namespace ui
