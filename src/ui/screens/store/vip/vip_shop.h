#pragma once

#include <cstdint>
#include <vector>

#include "metagame/economy/store/metagame_store_config.h"
#include "modules/store/product.h"

namespace ui {

// What the VIP page offers while one level is browsed.
struct VipShop {
    using Products = std::vector<modules::store::ProductRef>;

    // `section` is what the server sells to this player; higher levels are previewed from the configuration.
    static VipShop Of(const Products& section, const metagame::MetagameStoreConfig& config, std::int32_t playerLevel,
                      std::int32_t browsedLevel);
    // Whether the section is still that of a lower level.
    static bool IsBehind(const Products& section, std::int32_t playerLevel);

    Products Shown;
    bool HasGiftBelow = false, HasGiftAbove = false;
};

}  // namespace ui
