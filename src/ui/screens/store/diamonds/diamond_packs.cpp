/*
 * Puts a double in place of the pack at the same index for as long as that double has supplies;
 * packs beyond the last double stay unchanged.
 */
#include "ui/screens/store/diamonds/diamond_packs.h"

namespace ui {

metagame::ProductList PairDiamondPacks(metagame::ProductList packs, const metagame::ProductList& doubles) {
    for (std::size_t i = 0; i < packs.size() && i < doubles.size(); ++i) {
        if (metagame::HasSupplies(*doubles[i])) packs[i] = doubles[i];
    }
    return packs;
}

}  // namespace ui
