/*
 * Turns a player's choice for a deal into the rewards and the price it stands for. The price index
 * is checked first because it picks the set of slots; then each slot needs one choice within its
 * options. A mismatch gives nothing rather than part of a bundle.
 */
#include "metagame/economy/store/custom_bundle.h"

#include <algorithm>
#include <utility>

#include "protocol/customize_bundle.pb.h"

namespace metagame {

std::optional<CustomBundle> CustomBundle::Get(const ContextualDealMetadata& deal,
                                              const protos::CustomizeBundleArgs& args) {
    // Without flexible prices the limit is 1, so index 0 still passes; with three prices 0 to 2
    // pass.
    const std::int64_t prices = std::max<std::int64_t>(1, std::ssize(deal.FlexPrice));
    if (args.selectedprice() < 0 || args.selectedprice() >= prices) return std::nullopt;
    const auto price = static_cast<std::size_t>(args.selectedprice());
    const auto& slots = deal.GetSlots(price);
    if (slots.empty() || args.selectedslots_size() != std::ssize(slots)) return std::nullopt;

    CustomBundle bundle;
    for (std::size_t slot = 0; slot < slots.size(); ++slot) {
        const std::int32_t choice = args.selectedslots(static_cast<int>(slot));
        if (choice < 0 || choice >= std::ssize(slots[slot])) return std::nullopt;
        bundle.Rewards.push_back(slots[slot][static_cast<std::size_t>(choice)]);
    }
    // Not reached without flexible prices: the product then keeps its own.
    if (price < deal.FlexPrice.size()) {
        bundle.Price.emplace();
        bundle.Price->SKU = deal.FlexPrice[price].SKU;
        for (const Currency& currency : deal.FlexPrice[price].Currencies)
            bundle.Price->Currencies.push_back({currency.Type(), currency.Amount()});
    }
    return bundle;
}

}  // namespace metagame
