#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "foundation/json/json_value.h"
#include "metagame/economy/seasons/metagame_seasons_config.h"

namespace protos {
class DataStoreProductCreation;
class Product;
class StoreContent;
}  // namespace protos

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
        BATTLE_FIELDS(Id, SectionId, Price, Rewards, Metadata, DiscountRatio, InitialSupply, Duration, AfterStage,
                      UntilStage)
    };
    struct Section {
        std::string Id;
        std::int32_t RefreshDays = 0;  // renewed at midnight after so many days; 0: never
        std::int32_t Shown = 0;        // how many of its products are drawn each time; 0: all
        BATTLE_FIELDS(Id, RefreshDays, Shown)
    };

    std::vector<Section> Sections;
    std::vector<ProductEntry> Products;
    BATTLE_FIELDS(Sections, Products)
};

void FillValue(foundation::JsonValue json, StoreCatalogue::Document& document);

const StoreCatalogue& GetCatalogue(const RouteContext& context);

// A product as the client is told it.
protos::Product MakeProduct(const StoreCatalogue::ProductEntry& entry, std::int64_t now);

// The player's own store. Asking for a product that isn't in it refuses the request.
protos::StoreContent& GetStore(RouteContext& context);
protos::Product& GetProduct(RouteContext& context, const std::string& productId);

// Adds a product that is made for this player alone; returns its id.
std::string AddProduct(RouteContext& context, const protos::DataStoreProductCreation& creation);

// Brings what is new in the catalogue, or newly open to the player, into their store, takes out what has left it or was
// outgrown, and renews the sections whose time has come. What a player has in their store stays as it is: a product
// that changes needs a new id.
void UpdateStore(RouteContext& context);
// Draws the products of a section anew.
void RenewSection(RouteContext& context, const std::string& sectionId);
// Puts another hero into the special deals: wherever a reward's type is "selected_hero".
void SelectSpecialDealHero(RouteContext& context, const std::string& heroKey);

}  // namespace server
