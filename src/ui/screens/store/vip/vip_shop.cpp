/*
 * Works out which goods the VIP page lists for a browsed level, and whether free ones wait below
 * or above it. Levels the player has reached are filled from the server's section, higher ones
 * from the configuration.
 */
#include "ui/screens/store/vip/vip_shop.h"

#include <algorithm>

#include "metagame/economy/store/product_metadata.h"
#include "metagame/economy/store/store_product.h"

namespace ui {

namespace {

std::int32_t VipLevelOf(const modules::store::ProductRef& product) {
    return metagame::ReadMetadata<metagame::VipOfferMetadata>(product->Metadata).VipLevel;
}

}  // namespace

VipShop VipShop::Of(const Products& section, const metagame::MetagameStoreConfig& config, std::int32_t playerLevel,
                    std::int32_t browsedLevel) {
    VipShop shop;
    const bool isPreview = playerLevel < browsedLevel;
    for (const auto& product : section) {
        if (!metagame::HasSupplies(*product)) continue;
        const std::int32_t level = VipLevelOf(product);
        if (level == browsedLevel && !isPreview) shop.Shown.push_back(product);
        if (!metagame::IsFree(*product)) continue;
        // A player at level 0 gets no hint of gifts below.
        shop.HasGiftBelow = shop.HasGiftBelow || (level < browsedLevel && playerLevel >= 1);
        shop.HasGiftAbove = shop.HasGiftAbove || level > browsedLevel;
    }
    if (isPreview && browsedLevel <= std::ssize(config.Vips)) {
        // Levels count from 1 and the list from 0, so level 3 reads entry 2. The caller must pass
        // at least 1.
        for (const auto& product : config.Vips[static_cast<std::size_t>(browsedLevel - 1)])
            shop.Shown.push_back(metagame::ToProduct(product));
    }
    return shop;
}

// An empty section also counts as behind once the player has level 1.
bool VipShop::IsBehind(const Products& section, std::int32_t playerLevel) {
    return playerLevel >= 1 &&
           std::ranges::all_of(section, [&](const auto& product) { return VipLevelOf(product) < playerLevel; });
}

}  // namespace ui
