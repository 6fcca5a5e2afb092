#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/record.h"

namespace metagame {

// The packs on offer, each a season of kind "packoffer.CATEGORY.PACK".
struct MetagamePackOfferConfig {
    struct PackItemConfig {
        std::string Id;
        std::int64_t RequirementValue = 0;  // how far the player has to be
        std::string TitleKey;
        std::string AssetKey;
        FIELDS(Id, RequirementValue, TitleKey, AssetKey)
    };
    struct PackConfig {
        const PackItemConfig& GetPackItem(std::string_view packId) const;

        std::vector<PackItemConfig> Packs;
        FIELDS(Packs)
    };

    // "campaign", "tower" or "dolar-spend". These throw std::invalid_argument for a kind of another form, and for a
    // pack that doesn't exist.
    static std::string GetCategory(std::string_view seasonKind);
    const PackItemConfig& GetPackItemFromSeasonKind(std::string_view seasonKind) const;

    PackConfig Campaign;
    PackConfig Tower;
    PackConfig DolarSpend;
    FIELDS(Campaign, Tower, DolarSpend)
};

}  // namespace metagame
