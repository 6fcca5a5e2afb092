/*
 * Sorts the products of a section into a daily set, a complete set and the remaining deals, in one
 * pass that keeps the order of the deals.
 */
#include "ui/screens/store/deals/special_deal_sets.h"

#include <algorithm>

#include "metagame/economy/store/product_metadata.h"

namespace ui {

SpecialDealSets::SpecialDealSets(const metagame::ProductList& section) {
    using Marks = metagame::SpecialDealMetadata;
    const auto read = [](const auto& product) { return metagame::ReadMetadata<Marks>(product->Metadata); };
    // Older catalogues mark nothing; their sets are known by the SKU, which begins with the app's package.
    const bool isMarked =
        std::ranges::any_of(section, [&](const auto& product) { return read(product).IsCompleteSet; });
    for (const auto& product : section) {
        // A single complete-set mark switches the whole section to marks, and the SKU endings then
        // no longer count.
        const std::string& sku = product->Price.SKU;
        const Marks marks =
            isMarked ? read(product)
                     : Marks{sku.ends_with(".specialdealsdailyset5"), sku.ends_with(".specialdealscompleteset20")};
        // The first match is kept. A further product marked as the same set doesn't replace it,
        // and isn't added to the deals either.
        if (marks.IsDailySet && !DailySet) DailySet = product;
        if (marks.IsCompleteSet && !CompleteSet) CompleteSet = product;
        if (!marks.IsDailySet && !marks.IsCompleteSet) Deals.push_back(product);
    }
}

}  // namespace ui
