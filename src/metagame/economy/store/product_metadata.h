#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "metagame/economy/currencies/currency.h"
#include "metagame/economy/rewards/reward.h"

namespace metagame {

// What products tell the screens about themselves, as JSON. Each kind of offer has its own members:
//     const auto deal = ReadMetadata<SpecialDealMetadata>(product.Metadata);

// A deal for an occasion, such as a stage won. Slots with more than one reward let the player choose.
struct ContextualDealMetadata {
    using Slot = std::vector<Reward>;
    struct Price {
        std::vector<Currency> Currencies;
        std::string SKU;
        FIELDS(Currencies, SKU)
    };

    // What a price buys. Deals with one price have the same slots for any.
    const std::vector<Slot>& GetSlots(std::size_t priceOption) const {
        return priceOption < FlexSlots.size() ? FlexSlots[priceOption] : Slots;
    }

    std::string Reason;
    std::int32_t ReasonData = 0;
    std::vector<Slot> Slots;
    std::vector<std::vector<Slot>> FlexSlots;
    std::vector<Price> FlexPrice;
    FIELDS(Reason, ReasonData, Slots, FlexSlots, FlexPrice)
};

// A card among the deals of an event.
struct ShopCardProductMetadata {
    std::string AssetKey;
    bool IsHorizontal = false;
    FIELDS(AssetKey, IsHorizontal)
};

struct SpecialDealMetadata {
    bool IsDailySet = false;
    bool IsCompleteSet = false;
    FIELDS(IsDailySet, IsCompleteSet)
};

struct VipOfferMetadata {
    std::int32_t VipLevel = 0;
    FIELDS(VipLevel)
};

// Throws base::JsonError for what is no such JSON; a product without metadata gives the defaults.
template <class T>
T ReadMetadata(std::string_view json);
template <class T>
T ReadMetadata(const std::vector<std::uint8_t>& json) {
    return ReadMetadata<T>(std::string_view(reinterpret_cast<const char*>(json.data()), json.size()));
}

}  // namespace metagame
