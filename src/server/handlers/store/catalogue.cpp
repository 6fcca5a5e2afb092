/*
 * Turns the configured store into the list of products for one player. GetProductEntries starts
 * from the server's own catalogue, drops entries whose event the player doesn't have, adds the VIP
 * products of the game's configuration, and then completes the rewards with those of cards and the
 * chosen hero. The catalogue itself is shared configuration and stays unchanged, since the work is
 * done on a copy.
 */
#include "server/handlers/store/catalogue.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "metagame/economy/store/metagame_store_config.h"
#include "server/handlers/monthly_card/cards.h"
#include "server/handlers/player_events/player_events.h"
#include "server/own_config.h"
#include "server/records/store.pb.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

// Keeps a document as JSON text instead of reading it into fields.
void FillValue(base::JsonValue json, StoreCatalogue::Document& document) {
    document.Text = json.ToJson();
}

const StoreCatalogue& GetCatalogue(const RouteContext& context) {
    return OwnConfig<StoreCatalogue>(context, "store");
}

namespace {

// In place of a hero's key: the one that the player has chosen for the special deals.
constexpr const char* SelectedHero = "selected_hero";

std::vector<StoreCatalogue::ProductEntry> WithSelectedHero(RouteContext& context,
                                                           std::vector<StoreCatalogue::ProductEntry> entries) {
    std::string hero = context.Own<records::StoreMemory>().special_deal_hero();
    const auto* offer = Config<metagame::MetagameStoreConfig>(context).GetOfferConfig("special_deals");
    // Until the player has chosen, the first selectable hero stands in. Without an offer or
    // selectable heroes the key stays empty.
    if (hero.empty() && offer && !offer->SelectableHeroKeys.empty()) hero = offer->SelectableHeroKeys.front();
    for (auto& entry : entries) {
        for (metagame::Reward& reward : entry.Rewards) {
            if (reward.Type == SelectedHero) reward.Type = hero;
        }
    }
    return entries;
}

// Cards come with something at once. It stands in the product, so that the game knows of it before it buys.
void AddPurchaseRewards(RouteContext& context, std::vector<metagame::Reward>& rewards) {
    // Walks over a copy, because inserting into the vector while iterating over it would
    // invalidate the loop. Rewards added here are therefore not searched for cards themselves.
    for (const metagame::Reward& reward : std::vector(rewards)) {
        const auto* card = reward.Category == metagame::Categories::MonthlyCard
                               ? FindMonthlyCardConfig(context, reward.Type)
                               : nullptr;
        if (card) rewards.insert(rewards.end(), card->PurchaseRewards.begin(), card->PurchaseRewards.end());
    }
}

}  // namespace

std::vector<StoreCatalogue::ProductEntry> GetProductEntries(RouteContext& context) {
    std::vector<StoreCatalogue::ProductEntry> entries = GetCatalogue(context).Products;
    for (auto& entry : entries) {
        if (const auto* event = FindPlayerEvent(context, entry.Event)) entry.EventEnd = event->eventend();
    }
    // An entry without an event stays. One with an event stays only if the line above found that
    // event and set its end.
    std::erase_if(entries, [](const auto& entry) { return !entry.Event.empty() && entry.EventEnd == 0; });
    std::int32_t vipLevel = 0;
    for (const auto& level : Config<metagame::MetagameStoreConfig>(context).Vips) {
        // Raised before use, so the first list belongs to level 1. A product without metadata in
        // the third list gets {"VipLevel":3}.
        ++vipLevel;
        for (const auto& product : level) {
            StoreCatalogue::ProductEntry& entry = entries.emplace_back();
            entry.Id = product.Id;
            entry.SectionId = product.SectionId;
            entry.Price.Currencies = product.Price.Currencies;
            entry.Rewards = product.Rewards;
            entry.Metadata.Text.assign(product.Metadata.begin(), product.Metadata.end());
            if (entry.Metadata.Text.empty()) entry.Metadata.Text = fmt::format(R"({{"VipLevel":{}}})", vipLevel);
            entry.DiscountRatio = product.DiscountRatio;
            entry.InitialSupply = product.InitialSupply;
        }
    }
    // Comes before the hero is filled in, so that a placeholder among a card's rewards is replaced
    // as well.
    for (auto& entry : entries) AddPurchaseRewards(context, entry.Rewards);
    return WithSelectedHero(context, std::move(entries));
}

const StoreCatalogue::Section* FindSection(const RouteContext& context, const std::string& sectionId) {
    const auto& sections = GetCatalogue(context).Sections;
    const auto section = std::ranges::find(sections, sectionId, &StoreCatalogue::Section::Id);
    return section == sections.end() ? nullptr : &*section;
}

bool IsDrawn(const StoreCatalogue::Section& section, const StoreCatalogue::ProductEntry& product) {
    // A product counts as free when it has neither a SKU nor a price in currencies. Free products
    // and those of events are never drawn, nor is anything in a section whose Shown is 0.
    const bool isFree = product.Price.Sku.empty() && product.Price.Currencies.Empty();
    return section.Shown > 0 && !isFree && product.Event.empty();
}

}  // namespace server
