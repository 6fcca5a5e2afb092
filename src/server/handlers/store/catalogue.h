#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/json_value.h"
#include "metagame/economy/seasons/metagame_seasons_config.h"

namespace server {

class RouteContext;

// What the store sells, in content/server/store.json. Each player has their own copy, with what is left of each
// product.
struct StoreCatalogue {
    // JSON that only the store's screens understand.
    struct Document {
        std::string Text;
    };
    struct ProductEntry {
        std::string Id;
        std::string SectionId;
        metagame::MetagameSeasonsConfig::PriceConfig Price;  // without currencies and sku it is free
        std::vector<metagame::Reward> Rewards;
        Document Metadata;
        float DiscountRatio = 0;         // below 0: highlighted
        std::int32_t InitialSupply = 0;  // how often it can be bought until the section is renewed; 0: without limit
        std::int64_t Duration = 0;       // seconds for which it is offered; 0: for good
        std::int32_t AfterStage = 0;     // of the campaign, which has to be won first; 0: none
        std::int32_t UntilStage = 0;     // is won, when something better takes its place; 0: for good
        std::string Event;               // the key of the live event with which it comes and goes, each time anew
        std::int64_t EventEnd = 0;       // of the round that runs for the player
        FIELDS(Id, SectionId, Price, Rewards, Metadata, DiscountRatio, InitialSupply, Duration, AfterStage, UntilStage,
               Event)
    };
    struct Section {
        std::string Id;
        std::int32_t RefreshDays = 0;  // renewed at midnight after so many days; 0: never
        std::int32_t Shown = 0;        // how many of its products are drawn each time; 0: all. IsDrawn() says of which
        std::string Season;            // renewed when a season of this kind ends
        FIELDS(Id, RefreshDays, Shown, Season)
    };

    // What a product for real money costs, to be shown when no payment service tells.
    struct SkuPrice {
        float Amount = 0;
        std::string Text;
        FIELDS(Amount, Text)
    };

    std::vector<Section> Sections;
    std::vector<ProductEntry> Products;
    base::OrderedMap<std::string, SkuPrice> SkuPrices;
    FIELDS(Sections, Products, SkuPrices)
};

void FillValue(base::JsonValue json, StoreCatalogue::Document& document);

const StoreCatalogue& GetCatalogue(const RouteContext& context);

// What there is to sell: the catalogue's own products, and those that the game's configuration lists for each VIP
// level, with the hero whom the player has chosen for the special deals.
std::vector<StoreCatalogue::ProductEntry> GetProductEntries(RouteContext& context);
// Null when the catalogue doesn't name it.
const StoreCatalogue::Section* FindSection(const RouteContext& context, const std::string& sectionId);
// Whether a product is among those of which a section shows only some. Gifts and what an event brings are always there.
bool IsDrawn(const StoreCatalogue::Section& section, const StoreCatalogue::ProductEntry& product);

}  // namespace server
