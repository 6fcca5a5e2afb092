/*
 * Spends what the player owns and collects what is due: store holds purchases, offers, exchanges,
 * consumables and codes, prizes holds cards, gifts and seasons. An action typically picks at
 * random among what the caches list, returns false if nothing fits, notes its choice and sends one
 * request through a client. The result isn't awaited as a rule; errors reach player.Failure() or
 * go through player.Follow. Collecting from an ended season is the exception, because it must
 * first ask whether anything is left, and so it runs as a coroutine that the action waits for.
 */
#include <algorithm>

#include "../action.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/monthly_cards/metagame_monthly_card_cache.h"
#include "metagame/economy/monthly_cards/metagame_monthly_card_client.h"
#include "metagame/economy/premium/metagame_premium_cache.h"
#include "metagame/economy/premium/metagame_premium_client.h"
#include "metagame/economy/premium/metagame_purchase_gift_cache.h"
#include "metagame/economy/premium/metagame_purchase_gift_client.h"
#include "metagame/economy/redemption_codes/metagame_redemption_code_client.h"
#include "metagame/economy/rewards/rewards_output.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/seasons/metagame_seasons_client.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/economy/store/metagame_store_client.h"
#include "metagame/economy/store/product_metadata.h"
#include "metagame/economy/time_consumables/metagame_time_consumable_cache.h"
#include "metagame/economy/time_consumables/metagame_time_consumable_client.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"

namespace bot {

namespace {

// One of the products that hold something of a category, or any.
bool Buy(Player& player, std::string_view category = {}) {
    // All limits are applied while picking, so a product that comes out can be bought as far as
    // the caches know. If none passes, the pick is empty and Buy returns false.
    const auto product = player.Pick(player->StoreCache().GetAllProducts(), [&](const auto& each) {
        const std::int32_t vip = metagame::ReadMetadata<metagame::VipOfferMetadata>(each->Metadata).VipLevel;
        // A limited product is over from the very second of its end: with an end of 100 it is
        // still offered at 99 but not at 100.
        const bool isOver = each->IsTimeLimited && each->AvailabilityEnd <= player->SafeClock().Now();
        // Products with IsIap are left out whatever they cost, so the test of the price below
        // deals with currencies only. A VipLevel of 3 in the metadata asks for a player of level 3
        // or higher.
        if (each->IsIap() || isOver || vip > player->PlayerCache().VipLevel() ||
            !player->FeatureFlagCache().IsStoreSectionEnabled(each->SectionId))
            return false;
        const auto rewards = metagame::GetRewards(*each);
        // An empty category skips this test. Otherwise one reward of the category is enough,
        // whatever else the product holds.
        if (!category.empty() && std::ranges::find(rewards, category, &metagame::Reward::Category) == rewards.end())
            return false;
        // Each currency of the price has to be covered by itself. A product with no currencies in
        // its price passes, as all_of is true for an empty list.
        return std::ranges::all_of(each->Price.Currencies, [&](const auto& price) {
            return player->CurrenciesCache().GetCurrencyAmount(price.Type) >= price.Amount;
        });
    });
    if (!player->FeatureFlagCache().IsStoreEnabled() || !product) return false;
    player.Note("{} of {}", (*product)->Id, (*product)->SectionId);
    metagame::MetagameStoreClient::RewardsCallback bought;
    // Buying in this section is followed by a refresh of the monthly cards, whose cache decides
    // whether a daily reward can be collected. For other sections the callback stays empty. The
    // refresh is started and forgotten, with no callback to report its errors.
    if ((*product)->SectionId == "monthly_cards") {
        bought = metagame::Unguarded([&player](const metagame::RewardsOutput&) {
            player->MonthlyCardClient().RefreshMonthlyCards({}, {}).Forget();
        });
    }
    player->StoreClient().BuyProduct((*product)->Id, bought, player.Failure());
    return true;
}

// Turns the two callbacks into one awaitable answer. An error is reported first and then counts as
// nothing to collect, so that the coroutine waiting for it can still end.
engine::Task<bool> HasExpired(Player& player, const std::string& kind) {
    const engine::CompletionSource<bool> source;
    player->SeasonsClient().CheckExpiredRewards(
        kind, metagame::Unguarded([source](bool hasSome) { source.SetValue(hasSome); }),
        metagame::Unguarded([&player, source](const std::string& code) {
            player.Failure()(code);
            source.SetValue(false);
        }));
    return source.Task();
}

// The rewards that seasons of a kind left when they ended.
engine::Task<> CollectExpired(Player& player, std::string kind) {
    // This coroutine takes the kind by value, so its own copy is still there after the wait,
    // whatever became of the caller's string.
    auto asking = HasExpired(player, kind);
    if (!co_await asking) co_return;
    player.Note("some");
    player.Follow(player->SeasonsClient().CollectExpiredRewards(kind, {}));
}

}  // namespace

const Actions store({
    {"buy something", [](Player& player) { return Buy(player); }},
    {"buy a chest", [](Player& player) { return Buy(player, "chest"); }},
    {"choose what a deal holds",
     [](Player& player) {
         const auto deal = player.Pick(player->StoreCache().GetValidContextualDeals("contextual_deals"));
         if (!deal) return false;
         const auto metadata = metagame::ReadMetadata<metagame::ContextualDealMetadata>((*deal)->Metadata);
         // The empty case is taken apart because size() - 1 would wrap around to a huge index.
         // With 3 prices the index runs from 0 to 2.
         const std::size_t price =
             metadata.FlexPrice.empty() ? 0 : player.Between<std::size_t>(0, metadata.FlexPrice.size() - 1);
         std::vector<std::int32_t> choices;
         // The slots depend on the price chosen, so the price must be drawn first. Each slot gets
         // one index in its own range, in the order of the slots: slots of 3 and 2 entries could
         // give 2 and 0.
         for (const auto& slot : metadata.GetSlots(price)) {
             choices.push_back(player.Between<std::int32_t>(0, static_cast<std::int32_t>(slot.size()) - 1));
         }
         player.Note("{}: {}", (*deal)->Id, fmt::join(choices, " "));
         player->StoreClient().CustomizeBundle((*deal)->Id, choices, static_cast<std::int32_t>(price), {},
                                               player.Failure());
         return true;
     }},
    {"wish for a hero in the special deals",
     [](Player& player) {
         const auto* offer = player->ConfigCache().StoreConfig().GetOfferConfig("special_deals");
         // A missing offer becomes an empty pick, so the one test of hero below covers both that
         // and an offer without heroes to select.
         const auto hero = offer ? player.Pick(offer->SelectableHeroKeys) : std::nullopt;
         if (!player->FeatureFlagCache().IsStoreEnabled() || !hero) return false;
         player.Note("{}", *hero);
         player.Follow(player->StoreClient().SelectStoreSpecialDealHero(*hero));
         return true;
     }},
    {"renew an offer",
     [](Player& player) {
         const auto config = player.Pick(player->ConfigCache().StoreConfig().Offers);
         if (!player->FeatureFlagCache().IsStoreEnabled() || !config) return false;
         const auto offer = player->StoreCache().GetStoreOffer(config->Id);
         // The cost is only asked for when the offer has one, and it is taken for the current
         // time.
         if (!offer.HasResetCost() ||
             !player->CurrenciesCache().HasEnoughCurrency(offer.GetResetCost(player->SafeClock().Now()))) {
             return false;
         }
         player.Note("{}", config->Id);
         player.Follow(player->StoreClient().ResetOffer(config->Id));
         return true;
     }},
    {"exchange diamonds for tickets",
     [](Player& player) {
         // The list is written out here and never empty, so the pick can be dereferenced at once.
         const auto ticket =
             *player.Pick(std::vector<std::string>{"currency_pvp_arena_ticket", "currency_pvp_legends_ticket"});
         const std::int64_t amount = player.Between(1, 3);
         // Counts 100 of Hard for each ticket, so 3 tickets need at least 300.
         if (player->CurrenciesCache().Hard() < 100 * amount) return false;
         player.Note("{} {}", amount, ticket);
         player->StoreClient().ExchangeItem(ticket, amount, {}, player.Failure());
         return true;
     }},
    {"open a currency",
     [](Player& player) {
         // Only items that the player holds and that have an option get through. That is why the
         // option below is used without a test and the range for the amount starts at 1.
         const auto config = player.Pick(player->ConfigCache().StoreConfig().ConsumeItemConfigs, [&](const auto& each) {
             return player->CurrenciesCache().GetCurrencyAmount(each.ItemKey) > 0 && !each.Options.empty();
         });
         if (!config) return false;
         // Opens at most 5 at once: with 2 held the amount is 1 or 2, with 40 it is 1 to 5.
         const std::int64_t most =
             std::min<std::int64_t>(player->CurrenciesCache().GetCurrencyAmount(config->ItemKey), 5);
         const auto option = player.Pick(config->Options);
         player.Note("{} for {}", config->ItemKey, option->OptionKey);
         player->StoreClient().ConsumeCurrency(
             config->ItemKey, {{option->OptionKey, player.Between<std::int64_t>(1, most)}}, {}, player.Failure());
         return true;
     }},
    {"use time consumables",
     [](Player& player) {
         std::vector<std::string> types;
         std::vector<std::int64_t> amounts;
         for (const auto& item : player->TimeConsumableCache().GetAllTimeConsumables()) {
             // Leaves out about half of the items held, so the action can also end with nothing
             // chosen and return false.
             if (item.Amount() < 1 || player.Chance(50)) continue;
             types.push_back(item.Type());
             // Types and amounts run in parallel, so each type needs its amount pushed in the same
             // round. At most 3 of a type are used, or fewer if fewer are held.
             amounts.push_back(player.Between<std::int64_t>(1, std::min<std::int64_t>(item.Amount(), 3)));
         }
         if (types.empty()) return false;
         player.Note("{}", fmt::join(types, " "));
         // One type and several types have separate requests in the client, and both get exercised
         // this way.
         if (types.size() == 1) {
             player->TimeConsumableClient().ConsumeItem(types[0], amounts[0], {}, player.Failure());
         } else {
             player->TimeConsumableClient().ConsumeMultipleItems(types, amounts, {}, player.Failure());
         }
         return true;
     }},
    {"enter a code",
     [](Player& player) {
         // A used one is refused.
         const auto code = *player.Pick(std::vector<std::string>{"welcome", "kickoff", "nonsense"});
         player.Note("{}", code);
         player.Follow(player->RedemptionCodeClient().ClaimRedemptionCode(code));
         return true;
     }},
});

const Actions prizes({
    {"collect a monthly card's reward",
     [](Player& player) {
         // The card is drawn first and then checked, so the action returns false if this one has
         // no reward today, even if the other does.
         const std::string card(player.Chance(50) ? metagame::MonthlyCard::Standard : metagame::MonthlyCard::Deluxe);
         if (!player->MonthlyCardCache().HasDailyRewardToCollect(card)) return false;
         player.Note("{}", card);
         player->MonthlyCardClient().CollectDailyRewards(card, {}, player.Failure());
         return true;
     }},
    {"collect rewards for advancing",
     [](Player& player) {
         if (player->PremiumCache().GetPremiumAmount("advancement_rewards") < 1) return false;
         player->PremiumClient().CollectRewards("advancement_rewards", {}, player.Failure());
         return true;
     }},
    {"claim a gift",
     [](Player& player) {
         // The filter leaves only gifts that can be claimed now, so the request needs no further
         // check.
         const auto gift =
             player.Pick(player->PurchaseGiftCache().PurchaseGifts(), [](const auto& each) { return each.CanClaim; });
         if (!gift) return false;
         player.Note("{}", gift->Key);
         player->PurchaseGiftClient().ClaimPurchaseGift(gift->Key, {}, player.Failure());
         return true;
     }},
    {"collect a season's rewards",
     [](Player& player) {
         // Time and VIP level are read once, so that all seasons are measured against the same
         // moment. The level counts because HasPrizeToCollect depends on it.
         const auto now = player->SafeClock().Now();
         const auto vip = player->PlayerCache().VipLevel();
         const auto season = player.Pick(player->SeasonsCache().GetAllSeasons(), [&](const metagame::SeasonRef& each) {
             return each->IsAvailable(now) && each->HasPrizeToCollect(vip);
         });
         if (!season) return false;
         player.Note("{}", (*season)->Kind);
         player->SeasonsClient().CollectRewards((*season)->Kind, {}, player.Failure());
         return true;
     }},
    {"collect what an ended season left",
     [](Player& player) {
         // No filter here: whether a season left something is only known after asking, which
         // CollectExpired does. The action therefore returns true even when there turns out to be
         // nothing.
         const auto season = player.Pick(player->SeasonsCache().GetAllSeasons());
         if (!season) return false;
         player.Note("{}", (*season)->Kind);
         const engine::Task<> collecting = CollectExpired(player, (*season)->Kind);
         // The wait ends when the question is answered with no, or when the request to collect has
         // been passed to Follow.
         player.Await([collecting] { return collecting.IsDone(); });
         return true;
     }},
});

}  // namespace bot
