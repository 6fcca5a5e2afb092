/*
 * Keeps a player's own copy of the store in step with the catalogue, the clock and the player's
 * progress. UpdateStore() takes the steps in a fixed order: adjust times, remove what is over, add
 * what has opened, renew sections that are due, fill free places and set the prices. The progress
 * of the last update is kept in StoreMemory, and comparing it with the present one tells what has
 * opened since. The same comparison lets a playing player be told once that an update is
 * worthwhile. Purchases use GetProduct() and then TakeOneOf(), which lowers the supply in this
 * copy.
 */
#include "server/handlers/store/player_store.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <set>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/device/guid.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/store/content_rewards.h"
#include "metagame/economy/store/product_metadata.h"
#include "metagame/economy/vip/metagame_vip_config.h"
#include "protocol/codec.h"
#include "protocol/get_store_offers.pb.h"
#include "protocol/routes/custom_store.h"
#include "protocol/store/store_content.pb.h"
#include "server/draw.h"
#include "server/handlers/store/catalogue.h"
#include "server/handlers/store/occasions.h"
#include "server/moments.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

protos::StoreContent& GetStore(RouteContext& context) {
    return context.Own<protos::StoreContent>();
}

// The reference leads into the player's store, so changes to it last. It must not be used after
// the product has been removed, for instance by RenewSection().
protos::Product& GetProduct(RouteContext& context, const std::string& productId) {
    auto& products = *GetStore(context).mutable_products();
    const auto product = std::ranges::find(products, productId, &protos::Product::id);
    Check(product != products.end(), "error_store_product_id_not_found");
    return *product;
}

// All checks come before the only change, so a refused purchase leaves the supply as it was.
void TakeOneOf(RouteContext& context, protos::Product& product) {
    const std::int64_t now = context.Now();
    Check(!product.is_supply_limited() || product.supply() > 0, "error_store_product_has_no_supplies");
    // Both ends belong to the offer: a product that ends at 1600 can still be bought at 1600.
    const bool isOffered = !product.is_time_limited() || (product.availability_start_time().seconds() <= now &&
                                                          now <= product.availability_end_time().seconds());
    Check(isOffered, "error_store_product_has_expired");
    const auto vip = metagame::ReadMetadata<metagame::VipOfferMetadata>(product.metadata());
    const auto& levels = Config<metagame::MetagameVIPConfig>(context);
    Check(levels.GetVIPLevel(context.Player().vipexp()) >= vip.VipLevel, "vip_level_too_low");
    // Products without a limit are lowered too, but the first check doesn't look at their supply.
    product.set_supply(product.supply() - 1);
}

namespace {

// The type of all products but those that are made for one player.
constexpr const char* FromCatalogue = "static";

// Makes a fresh product with its full supply. Putting one in place of an old one therefore lets
// the player buy it again, so callers must be sure that this is meant.
protos::Product MakeProduct(const StoreCatalogue::ProductEntry& entry, std::int64_t now) {
    protos::Product product;
    product.set_id(entry.Id);
    product.set_type(FromCatalogue);
    product.set_section_id(entry.SectionId);
    product.mutable_price()->set_sku(entry.Price.Sku);
    for (const auto& [type, amount] : entry.Price.Currencies) {
        auto& currency = *product.mutable_price()->add_currencies();
        currency.set_name(type);
        currency.set_amount(amount);
    }
    *product.mutable_content() = metagame::ToContent(entry.Rewards).ToProto();
    product.set_metadata(entry.Metadata.Text);
    product.set_discount_ratio(entry.DiscountRatio);
    // The limit has to be noted apart from the supply, since a supply of 0 alone could mean sold
    // out as well as unlimited.
    product.set_is_supply_limited(entry.InitialSupply > 0);
    product.set_initial_supply(entry.InitialSupply);
    product.set_supply(entry.InitialSupply);
    if (entry.Duration > 0 || entry.EventEnd > 0) {
        product.set_is_time_limited(true);
        // Players' clocks may be a little behind, and what hasn't begun can't be bought.
        product.mutable_availability_start_time()->set_seconds(now - 60);
        // The end of an event wins over Duration. At 1000 with a Duration of 600 the product is
        // offered from 940 to 1600; with an EventEnd of 5000 it lasts until 5000.
        product.mutable_availability_end_time()->set_seconds(entry.EventEnd > 0 ? entry.EventEnd
                                                                                : now + entry.Duration);
    }
    return product;
}

// Keeps the remaining products in their order, which is the order on the shelf. The condition
// mustn't change the store, as it is called while products are being moved.
template <class Condition>
void RemoveProducts(RouteContext& context, Condition condition) {
    auto& products = *GetStore(context).mutable_products();
    products.erase(std::remove_if(products.begin(), products.end(), condition), products.end());
}

}  // namespace

// Replaces the whole section at once: sold-out products return with full supply, and limited times
// start anew.
void RenewSection(RouteContext& context, const std::string& sectionId) {
    const records::StoreProgress progress = GetStoreProgress(context);
    // May be null when the catalogue doesn't name the section. All its open products are then
    // shown, and none is drawn.
    const StoreCatalogue::Section* section = FindSection(context, sectionId);
    std::vector<StoreCatalogue::ProductEntry> shown;
    std::vector<StoreCatalogue::ProductEntry> drawn;
    for (auto& entry : GetProductEntries(context)) {
        if (entry.SectionId != sectionId || !IsOffered(entry, progress)) continue;
        (section && IsDrawn(*section, entry) ? drawn : shown).push_back(std::move(entry));
    }
    // Refers to the live list instead of a copy, so it tells about the old shelf only as long as
    // that hasn't been cleared.
    const auto isLeft = [&products = GetStore(context).products()](const StoreCatalogue::ProductEntry& entry) {
        const auto product = std::ranges::find(products, entry.Id, &protos::Product::id);
        return product != products.end() && product->supply() > 0;
    };
    // Has to come before the removal below, after which isLeft would find nothing.
    if (section) std::ranges::move(DrawOthers(context, drawn, section->Shown, isLeft), std::back_inserter(shown));
    // Goes by the section alone, so products that AddProduct() made for this player disappear as
    // well.
    RemoveProducts(context, [&](const protos::Product& product) { return product.section_id() == sectionId; });
    for (const auto& entry : shown) *GetStore(context).add_products() = MakeProduct(entry, context.Now());
}

namespace {

void BringBackOffers(RouteContext& context, const std::vector<StoreCatalogue::ProductEntry>& entries) {
    for (protos::Product& product : *GetStore(context).mutable_products()) {
        if (!product.is_time_limited()) continue;
        // Read before anything is changed: an event's product is recognised by an end that equals
        // EventEnd, here and in RemoveOldProducts().
        const std::int64_t knownEnd = product.availability_end_time().seconds();
        const auto [start, end] = BegunBy(context.Now(), product.availability_start_time().seconds(), knownEnd);
        product.mutable_availability_start_time()->set_seconds(start);
        // What ends with an event that runs would count as that of another round, and be sold again.
        const bool endsWithEvent = std::ranges::any_of(
            entries, [&](const auto& entry) { return entry.Id == product.id() && entry.EventEnd == knownEnd; });
        // The start is adjusted in any case, the end only when it isn't that of a running event.
        if (!endsWithEvent) product.mutable_availability_end_time()->set_seconds(end);
    }
}

void RemoveOldProducts(RouteContext& context, const std::vector<StoreCatalogue::ProductEntry>& entries,
                       const records::StoreProgress& progress) {
    // Keys and pointers refer to the entries, which must outlive the map and stay unchanged.
    std::map<std::string_view, const StoreCatalogue::ProductEntry*> offered;
    for (const auto& entry : entries) {
        // A deal counts even when its occasion has passed, so that one already on the shelf keeps
        // the rest of its time. Other products go as soon as the player has outgrown them.
        if (HasOccasion(entry) || IsOffered(entry, progress)) offered[entry.Id] = &entry;
    }
    RemoveProducts(context, [&](const protos::Product& product) {
        // Strictly before now, in agreement with TakeOneOf(), which still sells in the last
        // second.
        const bool isOver = product.is_time_limited() && product.availability_end_time().seconds() < context.Now();
        // A product made for one player has no entry in the catalogue, so only its time can end it
        // here.
        if (product.type() != FromCatalogue) return isOver;
        const auto entry = offered.find(product.id());
        // Removal clears the way for AddNewProducts(), which skips ids that are present. An event
        // product that ended at 5000 goes when the round ends at 9000, and is made anew. An
        // ordinary product whose time is over stays listed instead, and so isn't started again.
        if (entry == offered.end()) return true;
        // That of an event's earlier round makes room for a new one.
        if (entry->second->EventEnd > 0) return product.availability_end_time().seconds() != entry->second->EventEnd;
        // A deal may come again when there is another occasion.
        return isOver && HasOccasion(*entry->second);
    });
}

// A missing product is normally added as soon as it is open. Drawn products and deals must also
// have been closed at the last update: with AfterStage 5, going from stage 5 to 7 adds one, but
// going from 6 to 7 doesn't.
void AddNewProducts(RouteContext& context, const std::vector<StoreCatalogue::ProductEntry>& entries,
                    const records::StoreProgress& before, const records::StoreProgress& progress) {
    std::set<std::string> present;
    for (const protos::Product& product : GetStore(context).products()) present.insert(product.id());
    for (const auto& entry : entries) {
        if (present.contains(entry.Id) || !IsOffered(entry, progress)) continue;
        const StoreCatalogue::Section* section = FindSection(context, entry.SectionId);
        const bool isDrawn = section && IsDrawn(*section, entry);
        // What was open before is missing for a reason: it wasn't drawn, or its time is over.
        if ((isDrawn || HasOccasion(entry)) && IsOffered(entry, before)) continue;
        auto& products = *GetStore(context).mutable_products();
        *products.Add() = MakeProduct(entry, context.Now());
        // The storekeeper has announced it: it stands in front, where nobody has to scroll.
        if (isDrawn) std::rotate(products.begin(), std::prev(products.end()), products.end());
    }
}

void RenewDueSections(RouteContext& context) {
    auto& offers = *context.Own<protos::GetStoreOffersResponse>().mutable_datastoreoffers();
    for (const auto& section : GetCatalogue(context).Sections) {
        if (section.RefreshDays <= 0) continue;
        const auto known = std::ranges::find(offers, section.Id, &protos::DataStoreOffer::offerid);
        // Counted from midnight, not from the moment of the visit, so that coming late doesn't
        // shift the hour of the next renewal.
        const std::int64_t next =
            foundation::SafeClock::Midnight(context.Now()) + section.RefreshDays * foundation::SecondsPerDay;
        if (known != offers.end()) known->set_unixrefreshat(NoLaterThan(next, known->unixrefreshat()));
        // A section without a stored time is due at once, so the player's first update already
        // draws it.
        if (known != offers.end() && context.Now() < known->unixrefreshat()) continue;
        protos::DataStoreOffer& offer = known == offers.end() ? *offers.Add() : *known;
        offer.set_offerid(section.Id);
        offer.set_resetcount(0);
        offer.set_unixrefreshat(next);
        RenewSection(context, section.Id);
    }
}

// Goods that the player has outgrown leave their places to others of the section.
void FillShelves(RouteContext& context, const std::vector<StoreCatalogue::ProductEntry>& entries,
                 const records::StoreProgress& progress) {
    // Taken after RenewDueSections(), so that what was just drawn counts as present.
    std::set<std::string> present;
    for (const protos::Product& product : GetStore(context).products()) present.insert(product.id());
    for (const auto& section : GetCatalogue(context).Sections) {
        // Starts with all places and loses one for each drawn product on the shelf. With 6 places
        // and 4 such products, 2 are filled.
        std::int32_t free = section.Shown;
        std::vector<StoreCatalogue::ProductEntry> others, added;
        for (const auto& entry : entries) {
            if (entry.SectionId != section.Id || !IsDrawn(section, entry)) continue;
            // A sold-out product is still present and keeps its place, so buying doesn't bring a
            // replacement before the renewal.
            if (present.contains(entry.Id)) {
                --free;
            } else if (IsOffered(entry, progress)) {
                others.push_back(entry);
            }
        }
        // More may be present than Shown allows, and sample() must not get a negative count. When
        // there are fewer others than free places, it takes them all.
        std::ranges::sample(others, std::back_inserter(added), std::max(free, 0), context.Random());
        for (const auto& entry : added) *GetStore(context).add_products() = MakeProduct(entry, context.Now());
    }
}

void SetPrices(protos::StoreContent& store, const StoreCatalogue& catalogue) {
    // The list is built anew each time, or every update would add the same prices again.
    store.clear_product_skus();
    for (const auto& [sku, price] : catalogue.SkuPrices) {
        protos::ProductSKU& entry = *store.add_product_skus();
        entry.set_sku(sku);
        entry.set_reference_price(price.Amount);
        entry.set_fallback_price(price.Text);
    }
}

// Only looks and changes nothing, so it can be asked repeatedly while UpdateStore() is left to do
// the work.
bool IsStoreDue(RouteContext& context) {
    const auto& offers = context.Own<protos::GetStoreOffersResponse>().datastoreoffers();
    // Due from the very second of the renewal, as in RenewDueSections(). Otherwise the player
    // might be told of news that an update doesn't bring.
    const auto isDue = [&](const protos::DataStoreOffer& offer) { return offer.unixrefreshat() <= context.Now(); };
    if (std::ranges::any_of(offers, isDue)) return true;
    const records::StoreProgress& before = context.Own<records::StoreMemory>().progress();
    const records::StoreProgress progress = GetStoreProgress(context);
    // Protobuf messages have no ==, so their encoded forms are compared. With equal progress
    // nothing can have opened, and the catalogue needn't be searched.
    if (protocol::Encode(progress) == protocol::Encode(before)) return false;
    // Only what has opened is news; products that the player has outgrown don't count.
    return std::ranges::any_of(GetCatalogue(context).Products, [&](const StoreCatalogue::ProductEntry& entry) {
        return IsOffered(entry, progress) && !IsOffered(entry, before);
    });
}

const WhilePlaying tellOfNews([](RouteContext& context) {
    auto& memory = context.Own<records::StoreMemory>();
    // The flag allows one message until UpdateStore() clears it, and is asked first to spare the
    // search.
    if (memory.told_of_news() || !IsStoreDue(context)) return;
    memory.set_told_of_news(true);
    context.Push<routes::RefreshStorePush>(context.PlayerId(), {});
});

}  // namespace

void UpdateStore(RouteContext& context) {
    auto& memory = context.Own<records::StoreMemory>();
    // Must be a copy: the next statement overwrites the stored progress, and a reference would
    // make before and after equal.
    const records::StoreProgress before = memory.progress();
    *memory.mutable_progress() = GetStoreProgress(context);
    memory.set_told_of_news(false);
    const std::vector<StoreCatalogue::ProductEntry> entries = GetProductEntries(context);
    // First of all, since the next step judges products by the times that are set here.
    BringBackOffers(context, entries);
    RemoveOldProducts(context, entries, memory.progress());
    AddNewProducts(context, entries, before, memory.progress());
    // Before the shelves are filled, because a renewal replaces a section entirely and would
    // discard what had just been added to it.
    RenewDueSections(context);
    FillShelves(context, entries, memory.progress());
    SetPrices(GetStore(context), GetCatalogue(context));
}

// Goes through MakeProduct() like the catalogue's products, with the end in place of an event's.
// An end of 0 gives a product without a time limit.
std::string AddProduct(RouteContext& context, const protos::DataStoreProductCreation& creation, std::int64_t end) {
    StoreCatalogue::ProductEntry entry;
    entry.Id = engine::RandomGuid();
    entry.SectionId = creation.sectionid();
    entry.Price.Sku = creation.price().sku();
    for (const auto& price : creation.price().currencies()) entry.Price.Currencies[price.key()] = price.value();
    entry.Rewards = {creation.rewards().begin(), creation.rewards().end()};
    entry.Metadata.Text = creation.metadata();
    entry.DiscountRatio = creation.discountratio();
    entry.InitialSupply = creation.initialsupply();
    entry.EventEnd = end;
    protos::Product& product = *GetStore(context).add_products();
    product = MakeProduct(entry, context.Now());
    // Replaces the type that MakeProduct() sets. With "static", RemoveOldProducts() would look for
    // the random id in the catalogue and drop the product at the next update.
    product.set_type(creation.type());
    return product.id();
}

void SelectSpecialDealHero(RouteContext& context, const std::string& heroKey) {
    // Stored first, since GetProductEntries() puts the chosen hero into the entries that it
    // returns.
    context.Own<records::StoreMemory>().set_special_deal_hero(heroKey);
    for (const auto& entry : GetProductEntries(context)) {
        for (protos::Product& product : *GetStore(context).mutable_products()) {
            // Only the content is exchanged. Supply and times stay, so choosing another hero
            // doesn't allow another purchase.
            if (entry.SectionId == "special_deals" && product.id() == entry.Id) {
                *product.mutable_content() = metagame::ToContent(entry.Rewards).ToProto();
            }
        }
    }
}

}  // namespace server
