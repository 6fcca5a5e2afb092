/*
 * Runs the client's economy against a local server with small content of its own and checks that
 * both arrive at the same state. The client's caches can change before the server has answered, so
 * Describe turns them into lines of text that are compared right after an action, after the answer
 * and after a new login. Content holds the prices, amounts and limits from which the expected
 * numbers follow. ExpectTheServerKnowsThis, and with it Try, replaces the player, so a provider or
 * client taken before must not be used afterwards.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <functional>
#include <nlohmann/json.hpp>
#include <optional>
#include <set>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/economy_game.h"
#include "metagame/economy/monthly_cards/metagame_monthly_card_cache.h"
#include "metagame/economy/monthly_cards/metagame_monthly_card_client.h"
#include "metagame/economy/premium/metagame_premium_cache.h"
#include "metagame/economy/premium/metagame_premium_client.h"
#include "metagame/economy/premium/metagame_purchase_gift_cache.h"
#include "metagame/economy/premium/metagame_purchase_gift_client.h"
#include "metagame/economy/redemption_codes/metagame_redemption_code_client.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/seasons/metagame_seasons_client.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/economy/store/metagame_store_client.h"
#include "metagame/economy/time_consumables/metagame_time_consumable_client.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/social/mailbox/metagame_mailbox_cache.h"

namespace {

using metagame::MetagameProvider;
using metagame::Result;
using metagame::RewardsOutput;
using testing::GameContent;
using testing::IsEmpty;
using testing::LocalGame;

// The game's heroes, but room for one only.
std::string HeroesWithoutRoom() {
    // value() throws if the file can't be read. As this runs while Content is being initialised,
    // before the first test, that would end the whole program.
    auto heroes = nlohmann::json::parse(engine::ReadFile(HC_SOURCE_DIR "/content/hero.json").value());
    // With a single slot, the second of the two heroes in the product team has to go to the
    // mailbox.
    heroes["HeroSlots"]["SlotsBase"] = 1;
    return heroes.dump();
}

// Keys are paths below content/ without .json, and each entry replaces the whole file. The tests'
// numbers are worked out from these, so a change here means going through them: the account starts
// with 1000 hard, 8 cards, three time consumables and a monthly card with 3 days left. The product
// coins costs 5 hard, brings 200 season points and has a supply of one, on which the refusal of a
// second purchase rests. The section daily_deals has three products and shows two of them.
const std::map<std::string, std::string> Content = {
    {"hero", HeroesWithoutRoom()},
    {"currencies", R"({"Currencies": [
        {"Type": "soft", "Limit": 100000}, {"Type": "hard", "Limit": 100000}, {"Type": "hero-exp", "Limit": 100000},
        {"Type": "card", "Limit": 10}, {"Type": "currency_pvp_arena_ticket", "Limit": 5},
        {"Type": "timeconsumable_soft_2h", "Limit": 10}]})"},
    {"stages", R"({"CampaignStages": [{"Id": 1, "Chapter": 3, "Stage": 1, "TimerRewards": [
        {"Category": "currency", "Type": "soft", "Amount": 10, "Cooldown": 60},
        {"Category": "currency", "Type": "hero-exp", "Amount": 1, "Cooldown": 60}]}]})"},
    {"time_consumables",
     R"({"Items": [{"Id": "timeconsumable_soft_2h", "Hours": 2, "RewardCurrencyTypes": ["soft"]}]})"},
    {"season", R"({"Seasons": [{"Kind": "season_gauntlet_pass", "Duration": 86400, "RewardsAmount": 5,
        "RewardsFirstScore": 100, "RewardsScoreStep": 100, "LinkedCurrencyType": "card",
        "StaticRewards": {"BasicRewards": {
            "FreeLane": [{"Progress": "default", "Rewards": [{"Category": "currency", "Type": "soft", "Amount": 5}]}],
            "PremiumLane": [{"Progress": "default", "Rewards": [{"Category": "currency", "Type": "hard", "Amount": 5}],
                             "NewProduct": [{"SectionId": "gauntlet_pass", "Price": {"Currencies": {"soft": 1}},
                                             "Rewards": [{"Category": "premium", "Type": "season_gauntlet_pass", "Amount": 1}]}]}]}}}]})"},
    {"advancement_rewards",
     R"({"Rewards": [{"Chapter": 1, "Reward": {"Category": "currency", "Type": "hard", "Amount": 1}},
        {"Chapter": 2, "Reward": {"Category": "currency", "Type": "hard", "Amount": 2}},
        {"Chapter": 3, "Reward": {"Category": "currency", "Type": "hard", "Amount": 4}}]})"},
    {"purchase_gifts", R"({"PurchaseGifts": {"default": {"Enabled": true, "Rewards": [
        {"Category": "profile", "Type": "exp", "Amount": 400}, {"Category": "profile", "Type": "vip_exp", "Amount": 150}]}}})"},
    {"store_client", R"({"Enabled": true,
        "Offers": [{"Id": "daily_deals", "ResetCostType": "hard", "ResetCostAmounts": [10, 20]}],
        "MonthlyCards": [{"MonthlyCardKey": "monthlycard_standard", "Days": 30, "PurchaseRewards": [{"Category": "currency", "Type": "hard", "Amount": 3}], "DailyRewards": [{"Category": "currency", "Type": "hard", "Amount": 7}]}],
        "ConsumeItemConfigs": [{"ItemKey": "card", "Options": [{"OptionKey": "a", "Rewards": [{"Category": "currency", "Type": "soft", "Amount": 3}]}]}]})"},
    {"server/store", R"({"Sections": [{"Id": "daily_deals", "RefreshDays": 1, "Shown": 2}],
        "Products": [
            {"Id": "coins", "SectionId": "main_store", "Price": {"Currencies": {"hard": 5}}, "InitialSupply": 1,
             "Rewards": [{"Category": "currency", "Type": "soft", "Amount": 50}, {"Category": "season", "Type": "season_gauntlet_pass", "Amount": 200}]},
            {"Id": "team", "SectionId": "main_store", "Price": {"Currencies": {"hard": 5}},
             "Rewards": [{"Category": "hero", "Type": "hero_fir_draco", "Amount": 2}, {"Category": "gear", "Type": "gear_chaos_hand_1", "Amount": 2}]},
            {"Id": "month", "SectionId": "main_store", "Price": {"Currencies": {"hard": 5}}, "Rewards": [{"Category": "monthlycard", "Type": "monthlycard_standard", "Amount": 1}]},
            {"Id": "surprise", "SectionId": "main_store", "Price": {"Currencies": {"hard": 5}},
             "Rewards": [{"Category": "gear", "Type": "gear_order_hand_3", "Amount": 1, "Faction": "random"}]},
            {"Id": "gems", "SectionId": "diamond_shop", "Price": {"Sku": "gems_1"}, "Rewards": [{"Category": "currency", "Type": "hard", "Amount": 500}]},
            {"Id": "a", "SectionId": "daily_deals", "Price": {"Sku": "x"}, "Rewards": [{"Category": "currency", "Type": "soft", "Amount": 1}], "InitialSupply": 1},
            {"Id": "b", "SectionId": "daily_deals", "Price": {"Sku": "x"}, "Rewards": [{"Category": "currency", "Type": "soft", "Amount": 2}], "InitialSupply": 1},
            {"Id": "c", "SectionId": "daily_deals", "Price": {"Sku": "x"}, "Rewards": [{"Category": "currency", "Type": "soft", "Amount": 3}], "InitialSupply": 1}]})"},
    {"server/redemption_codes",
     R"({"Codes": {"points": {"Rewards": [{"Category": "season", "Type": "season_gauntlet_pass", "Amount": 100}]},
                                              "Welcome": {"Rewards": [{"Category": "currency", "Type": "hard", "Amount": 9}]},
                                              "levels": {"Rewards": [{"Category": "profile", "Type": "exp", "Amount": 400}]},
                                              "late": {"UnixExpiresAt": 1}}})"},
    {"server/new_account", R"({"dataPlayer": {"campaignStageId": 1, "worldTowerStageId": 1, "shooterStageId": 1},
        "dataResonation": {"capacity": 5},
        "dataCurrencies": [{"type": "soft", "amount": "1000"}, {"type": "hard", "amount": "1000"}, {"type": "card", "amount": "8"},
                           {"type": "timeconsumable_soft_2h", "amount": "3"}],
        "dataPremium": {"status": [{"kind": "advancement_rewards", "amount": "1"}]},
        "dataPurchaseGifts": [{"key": "default", "canClaim": true}],
        "dataMonthlyCards": [{"monthlyCardKey": "monthlycard_standard", "RemainingDays": 3}]})"},
};

// What the screens can see of the economy, a line each.
std::multiset<std::string> Describe(MetagameProvider& provider) {
    // In a multiset the order in which a cache lists things doesn't matter, but two equal heroes
    // or pieces of gear still count as two.
    std::multiset<std::string> lines;
    // Ids of heroes and gear are left out on purpose of the comparison: the client's own are
    // replaced once the server has answered.
    for (const auto& hero : provider.HeroCache().GetAllHeroes()) {
        lines.insert(fmt::format("{} of tier {} and level {}, new {}", hero->HeroKey(), hero->TierNum(), hero->Level(),
                                 hero->IsNew()));
    }
    for (const auto& gear : provider.GearCache().GetAllUnequippedGearsWithoutGrouping()) {
        lines.insert(fmt::format("{} {}", gear->GearKey(), gear->Faction()));
    }
    for (const auto& currency : provider.CurrenciesCache().GetAllCurrencies()) {
        // A currency that is down to zero gives no line, just like one the cache doesn't hold.
        if (currency.Amount() != 0) lines.insert(fmt::format("{} {}", currency.Type(), currency.Amount()));
    }
    for (const auto& season : provider.SeasonsCache().GetAllSeasons()) {
        lines.insert(fmt::format("{} score {}, collected {} and {}, premium {}", season->Kind, season->Score,
                                 season->CollectedRewardsIndex, season->CollectedPremiumRewardsIndex, season->Premium));
    }
    for (const auto& product : provider.StoreCache().GetAllProducts()) {
        // Only static products are told apart by id. For the others section and supply have to
        // match, whatever their ids are.
        lines.insert(fmt::format("product {} in {}, {} left", product->Type == "static" ? product->Id : "made",
                                 product->SectionId, product->Supply));
    }
    const auto offer = provider.StoreCache().GetStoreOffer("daily_deals");
    lines.insert(fmt::format("daily deals renewed {} times, next at {}", offer.ResetCount, offer.UnixRefreshAt));
    lines.insert(fmt::format("advancement {}", provider.PremiumCache().GetPremiumPrizeProgress("advancement_rewards")));
    const auto& card = provider.MonthlyCardCache().Standard();
    lines.insert(fmt::format("card {} days, last {}", card.RemainingDays, card.UnixLastCollectedDay));
    for (const auto& gift : provider.PurchaseGiftCache().PurchaseGifts())
        lines.insert(fmt::format("gift {}", gift.CanClaim));
    const auto& player = provider.PlayerCache();
    lines.insert(fmt::format("exp {}, vip {}", player.Exp(), player.VIPExp()));
    // The mailbox has no line here, so a test that cares about mailed rewards has to check them
    // itself.
    return lines;
}

// Gives each test a server of its own and one player at a time. Tests act through Provider() and
// compare states with Look. Try wraps a single action in the full round: act, compare at once,
// wait for the answer, compare again, log in anew and compare a last time.
class Economy : public testing::Test {
protected:
    void SetUp() override { player_ = LogIn(); }

    std::unique_ptr<metagame::HeadlessPlayer> LogIn() {
        auto player = game_.LogIn();
        // The lines are dropped. What counts is the wait, so that no test starts on caches that
        // are still being filled.
        Look(player->Provider());
        return player;
    }
    // Once all is loaded.
    std::multiset<std::string> Look(MetagameProvider& provider) {
        // Asks for data and for no load under way, since what is cached may be about to be
        // replaced. It is an EXPECT because ASSERT can't be used in a function that returns a
        // value.
        EXPECT_TRUE(game_.Until([&] {
            return provider.StoreCache().HasCachedStore() && !provider.StoreCache().IsLoading() &&
                   provider.SeasonsCache().Count() > 0 && !provider.SeasonsCache().IsRefreshing();
        }));
        return Describe(provider);
    }
    // Goes through player_ on each call, as the player changes in the middle of a test.
    MetagameProvider& Provider() { return player_->Provider(); }

    // Does something, and once the server has answered looks at what it knows, from another device.
    using Action = std::function<void(MetagameProvider&, metagame::SuccessCallback, metagame::FailureCallback)>;
    void Try(const char* name, const Action& action) {
        SCOPED_TRACE(name);
        // Unset means there is no answer yet, an empty string means success, and anything else is
        // the failure with its code.
        std::optional<std::string> outcome;
        action(Provider(), metagame::Unguarded([&] { outcome = ""; }),
               metagame::Unguarded([&](const std::string& code) { outcome = "failed: " + code; }));
        // Has to be taken before the wait for the answer, as it records what the client shows on
        // its own.
        const std::multiset<std::string> shownAtOnce = Describe(Provider());
        ASSERT_TRUE(game_.Until([&] { return outcome.has_value(); }));
        EXPECT_EQ(*outcome, "");
        // The answer may confirm what was shown but not change it, neither by adding a reward a
        // second time nor by taking one back.
        EXPECT_EQ(Look(Provider()), shownAtOnce);
        ExpectTheServerKnowsThis();
    }
    void ExpectTheServerKnowsThis() {
        // Taken from the old player, to be compared with what the new one has loaded from the
        // server.
        const std::multiset<std::string> shown = Look(Provider());
        // The old player is destroyed before the next one logs in, so nothing in its caches can
        // find its way into the comparison. References to its provider end here.
        player_.reset();
        player_ = LogIn();
        EXPECT_EQ(Look(Provider()), shown);
    }

    // The order of these members matters. The folder is there before the server starts on it, and
    // as members are destroyed in reverse, the player goes first, then the server and last the
    // folder.
    const GameContent content_{Content};
    LocalGame game_{server::ServerOptions{.ContentFolder = content_.Folder()}};
    std::unique_ptr<metagame::HeadlessPlayer> player_;
};

// The steps go on with the same account and build on each other, so their order matters. For
// example, the season step collects what the points from coins have reached.
TEST_F(Economy, WhatTheClientShowsAtOnceIsWhatTheServerKnows) {
    // The purchase itself has no success callback: the refresh sent after it ends the step, while
    // a failure of either one is reported. The inner function holds the product by value because
    // it outlives the parameter.
    const auto buy = [&](const std::string& product) {
        return [product](MetagameProvider& provider, auto success, auto failure) {
            provider.StoreClient().BuyProduct(product, {}, failure);
            // The answer only says so to those who look at the store.
            provider.SeasonsClient().Refresh(success, failure);
        };
    };
    Try("buy", buy("coins"));
    Try("buy heroes and gear", buy("team"));
    Try("season", [](MetagameProvider& provider, auto success, auto failure) {
        // The 200 points from coins are beyond the first score of 100, so there must be something
        // to collect.
        EXPECT_TRUE(provider.SeasonsClient().CollectRewards("season_gauntlet_pass", success, failure).HasAny());
    });
    Try("time consumable", [](MetagameProvider& provider, auto success, auto failure) {
        // Two items of 2 hours make 14400 seconds. At 10 soft every 60 seconds that is 240 * 10 =
        // 2400.
        EXPECT_EQ(provider.TimeConsumableClient()
                      .ConsumeItem("timeconsumable_soft_2h", 2, success, failure)
                      .Delivered[0]
                      .Amount,
                  2400);
    });
    Try("time consumables", [](MetagameProvider& provider, auto success, auto failure) {
        // Names and amounts belong together by position. This uses the last of the three items, as
        // the step before took two.
        provider.TimeConsumableClient().ConsumeMultipleItems({"timeconsumable_soft_2h"}, {1}, success, failure);
    });
    Try("monthly card", [](MetagameProvider& provider, auto success, auto failure) {
        // The card pays 7 hard a day and has 3 days left: 3 * 7 = 21.
        EXPECT_EQ(provider.MonthlyCardClient()
                      .CollectDailyRewards("monthlycard_standard", success, failure)
                      .Delivered[0]
                      .Amount,
                  21);
    });
    Try("gift, with levels for club and VIP", [](MetagameProvider& provider, auto success, auto failure) {
        // The 400 exp also bring hard through new levels, as in the test of the codes. Try
        // compares currencies too, so the client has to show these gems at once and not only the
        // exp.
        provider.PurchaseGiftClient().ClaimPurchaseGift("default", success, failure);
    });
    Try("advancement", [](MetagameProvider& provider, auto success, auto failure) {
        // The account's stage lies in chapter 3 and its progress stands at 1, which leaves two of
        // the three rewards.
        EXPECT_EQ(provider.PremiumClient().CollectRewards("advancement_rewards", success, failure).Delivered.size(),
                  2u);
    });
    Try("open a currency", [](MetagameProvider& provider, auto success, auto failure) {
        // The account began with 8 cards, more than the 4 asked for here.
        provider.StoreClient().ConsumeCurrency("card", {{"a", 4}}, success, failure);
    });
    Try("exchange beyond the limit", [](MetagameProvider& provider, auto success, auto failure) {
        // There are no tickets at the start and the limit is 5, so of 7 tickets 5 are kept and 2
        // are mailed.
        EXPECT_EQ(
            provider.StoreClient().ExchangeItem("currency_pvp_arena_ticket", 7, success, failure).Mailed[0].Amount, 2);
    });
}

TEST_F(Economy, ABoughtMonthlyCardIsThere) {
    Provider().StoreClient().BuyProduct("month", {}, {});
    // The account already has a card with 3 days, so only more than 3 shows that the purchase has
    // arrived.
    ASSERT_TRUE(game_.Until([&] { return Provider().MonthlyCardCache().Standard().RemainingDays > 3; }));
    // 5 is the price and 3 the reward for the purchase. The daily 7 are not paid by buying.
    EXPECT_EQ(Provider().CurrenciesCache().Hard(), 1000 - 5 + 3);
    // The 30 bought days are added to the 3 that were left and don't replace them.
    EXPECT_EQ(Provider().MonthlyCardCache().Standard().RemainingDays, 33);
    EXPECT_EQ(Provider().MailboxCache().Count(), 0u);
    ExpectTheServerKnowsThis();
}

TEST_F(Economy, WhatOnlyTheServerCanDrawComesWithItsAnswer) {
    std::optional<RewardsOutput> output;
    Provider().StoreClient().BuyProduct("team",
                                        [](const RewardsOutput& bought) {
                                            // There is room for one hero of two.
                                            EXPECT_EQ(bought.Delivered.size(), 3u);
                                            // The product holds two heroes and two pieces of gear.
                                            // One hero and both pieces are delivered, which makes
                                            // three, and the other hero is mailed.
                                            EXPECT_EQ(bought.Mailed.size(), 1u);
                                        },
                                        {});
    Provider().StoreClient().BuyProduct("surprise",
                                        metagame::Unguarded([&](const RewardsOutput& bought) { output = bought; }), {});
    // The faction is random, so the client can't report the reward before the server has drawn it.
    // The check only means something ahead of the wait below.
    EXPECT_FALSE(output);
    ASSERT_TRUE(game_.Until([&] { return output.has_value(); }));
    // An ASSERT, because the next line reads the first element.
    ASSERT_EQ(output->Delivered.size(), 1u);
    EXPECT_NE(output->Delivered[0].Faction, "random");
    EXPECT_THAT(output->Mailed, IsEmpty());
    // Both products cost 5 hard: 1000 - 5 - 5 = 990.
    EXPECT_EQ(Provider().CurrenciesCache().Hard(), 990);

    // The server's ids take the place of the client's own.
    std::vector<std::string> heroes, gears;
    // The ids are noted in the session that made the purchases, to be looked up in the next one.
    for (const auto& hero : Provider().HeroCache().GetAllHeroes()) heroes.push_back(hero->Id());
    for (const auto& gear : Provider().GearCache().GetAllUnequippedGearsWithoutGrouping()) gears.push_back(gear->Id());
    EXPECT_EQ(heroes.size(), 1u);
    // Two pieces come from team and one from surprise.
    EXPECT_EQ(gears.size(), 3u);
    ExpectTheServerKnowsThis();
    // By now a new player has loaded its caches from the server. An id that is found here is
    // therefore one the server uses and not one the first client made up.
    for (const std::string& id : heroes) EXPECT_TRUE(Provider().HeroCache().GetHero(id));
    for (const std::string& id : gears) EXPECT_TRUE(Provider().GearCache().GetGear(id));
}

TEST_F(Economy, ARefusedPurchaseEndsInTheServersState) {
    const std::multiset<std::string> before = Look(Provider());
    // The fault has to be in place before the purchase. With Times = 1 it hits one call and leaves
    // later ones alone.
    game_.Server().Inject("metagame.storeHandler.buyProduct",
                          {.Kind = server::FaultKind::Fail, .Times = 1, .Code = "OXI-600"});
    std::string failure;
    Provider().StoreClient().BuyProduct("coins", {},
                                        metagame::Unguarded([&](const std::string& text) { failure = text; }));
    // The client shows the purchase before it hears of the refusal. Without this check the last
    // one would also pass if nothing had been shown and taken back.
    EXPECT_NE(Describe(Provider()), before);
    ASSERT_TRUE(game_.Until([&] { return !failure.empty(); }));
    // The failure may be reported before the old state is back, so this waits until the player is
    // logged in and the caches show the same as before.
    EXPECT_TRUE(game_.Until([&] { return player_->IsLoggedIn() && Describe(Provider()) == before; }));
}

TEST_F(Economy, RefusesWhatCannotBeBought) {
    // This reference holds because the player isn't replaced within the test.
    metagame::MetagameStoreClient& store = Provider().StoreClient();
    // The outcome is read right after the call, without waiting for the server, so the refusals
    // have to come from the client itself. An empty string would mean that no failure was
    // reported.
    const auto buy = [&](const std::string& product) {
        std::string failure;
        bool success = false;
        store.BuyProduct(product, metagame::Unguarded([&](const RewardsOutput&) { success = true; }),
                         metagame::Unguarded([&](const std::string& text) { failure = text; }));
        EXPECT_FALSE(success);
        return failure;
    };
    // Uses up the supply of one, so that the next attempt must be refused. The state to compare
    // with is taken after it.
    store.BuyProduct("coins", {}, {});
    const std::multiset<std::string> before = Look(Provider());
    EXPECT_EQ(buy("coins"), "error_store_product_has_no_supplies");
    EXPECT_EQ(buy("nothing"), "error_store_product_id_not_found");
    // There is nobody to take real money.
    EXPECT_EQ(buy("gems"), "The store is not available right now");
    // 995 is all that coins has left of the 1000 hard. With nothing to pay with, the exchange has
    // to give nothing. The same amount is then earned back, or the comparison with before would
    // fail.
    Provider().CurrenciesCache().SpendCurrency({"hard", 995}, {});
    EXPECT_FALSE(Provider().StoreClient().ExchangeItem("currency_pvp_arena_ticket", 1, {}, {}).HasAny());
    Provider().CurrenciesCache().EarnCurrency({"hard", 995}, {});
    EXPECT_EQ(Look(Provider()), before);
}

TEST_F(Economy, AnOfferIsRenewedForAPriceAndByItselfAtMidnight) {
    const auto getDrawn = [&] {
        // In a set, a product shown twice counts once, so a size of 2 also proves that the two
        // differ.
        std::set<std::string> ids;
        for (const auto& product : Provider().StoreCache().GetProductsBySectionId("daily_deals"))
            ids.insert(product->Id);
        return ids;
    };
    EXPECT_EQ(getDrawn().size(), 2u);
    for (int times = 0; times < 2; ++times) {
        // Holds the two shown before the reset, to which the two shown after it are added. If a
        // and b are followed by b and c, that makes three, but a and b again would leave it at
        // two.
        std::set<std::string> seen = getDrawn();
        EXPECT_TRUE(game_.Wait(Provider().StoreClient().ResetOffer("daily_deals")));
        seen.merge(getDrawn());
        EXPECT_EQ(seen.size(), 3u) << "the one that wasn't there has to come";
    }
    // The first reset costs 10 and the second 20: 1000 - 10 - 20 = 970.
    EXPECT_EQ(Provider().CurrenciesCache().Hard(), 970);
    ExpectTheServerKnowsThis();
    // A whole day passes midnight once, whatever the hour it starts at.
    game_.Advance(86400);
    EXPECT_TRUE(game_.Wait(Provider().StoreClient().RefreshStore(true)));
    // The renewal that comes with time sets the count of paid resets back to zero.
    EXPECT_EQ(Provider().StoreCache().GetStoreOffer("daily_deals").ResetCount, 0);
    EXPECT_EQ(getDrawn().size(), 2u);
}

TEST_F(Economy, CodesAreClaimedOnce) {
    // Returns the amount of the first reward or else the error's message, so that both outcomes
    // can be compared as text.
    const auto claim = [&](const std::string& code) {
        const Result<RewardsOutput> result = game_.Wait(Provider().RedemptionCodeClient().ClaimRedemptionCode(code));
        return result ? std::to_string(result.Data.Delivered.at(0).Amount) : result.Error.Message;
    };
    // Content spells this code Welcome, so upper and lower case must not matter.
    EXPECT_EQ(claim("welcome"), "9");
    EXPECT_EQ(claim("welcome"), "error_redemption_code_already_claimed");
    // Its time of expiry is 1, one second into Unix time, and so long past.
    EXPECT_EQ(claim("late"), "error_redemption_code_has_expired");
    EXPECT_EQ(claim("none"), "error_redemption_code_not_exists");
    // The new levels bring gems, which are celebrated apart.
    EXPECT_EQ(claim("levels"), "400");
    // 1000 from the start, 9 from welcome and 100 from the new levels. The refused claims add
    // nothing.
    EXPECT_EQ(Provider().CurrenciesCache().Hard(), 1109);
    ExpectTheServerKnowsThis();
}

TEST_F(Economy, RewardsWhoseAnswerWasLostCountOnce) {
    // The claim reaches the server but its answer is lost once. The client still has to end with a
    // success, and the server must not pay a second time for it.
    game_.Server().Inject("metagame.redemptionCodeHandler.claimRedemptionCode",
                          {.Kind = server::FaultKind::DropAnswer, .Times = 1});
    EXPECT_TRUE(game_.Wait(Provider().RedemptionCodeClient().ClaimRedemptionCode("points")));
    ASSERT_TRUE(game_.Settle(*player_));
    // The code is worth 100 points, so a claim that counted twice would show 200.
    EXPECT_TRUE(game_.Until([&] { return Provider().SeasonsCache().GetSeason("season_gauntlet_pass")->Score == 100; }));
}

TEST_F(Economy, AnEndedSeasonStillPaysWhatWasReached) {
    const std::string kind = "season_gauntlet_pass";
    metagame::MetagameSeasonsClient& seasons = Provider().SeasonsClient();
    // The product that opens the premium lane.
    const auto made = game_.Wait(seasons.TryCreateSeasonStoreProduct(kind, true, 0, {}));
    ASSERT_TRUE(made);
    // The product was only just made. The client's store has to load it before BuyProduct can find
    // it by the id in made.Data.
    EXPECT_TRUE(game_.Wait(Provider().StoreClient().RefreshStore(true)));
    Provider().StoreClient().BuyProduct(made.Data, {}, {});
    Provider().StoreClient().BuyProduct("coins", {}, {});
    // No wait lies between the purchases and this line, so the premium lane has to open before the
    // server answers.
    EXPECT_TRUE(Provider().SeasonsCache().GetSeason(kind)->Premium);
    EXPECT_TRUE(game_.Settle(*player_)) << "what is bought too late is refused";
    // One second more than the season's duration of 86400.
    game_.Advance(86401);
    EXPECT_TRUE(Provider().SeasonsCache().ShouldRefresh(kind));
    const auto rewards = game_.Wait(seasons.CollectExpiredRewards(kind, {}));
    ASSERT_TRUE(rewards);
    // The 200 points from coins reach the steps at 100 and 200, and with premium both lanes pay: 2
    // * 2 = 4.
    EXPECT_EQ(rewards.Data.Delivered.size(), 4u);
    // Comes after the collecting, as it puts a season with a score of 0 in the place of the ended
    // one.
    EXPECT_TRUE(game_.Wait(seasons.Refresh(engine::CancellationToken())));
    // The store has to be up to date as well, since its products and the time of the next renewal
    // are part of the comparison with a new login.
    EXPECT_TRUE(game_.Wait(Provider().StoreClient().RefreshStore(true)));
    EXPECT_EQ(Provider().SeasonsCache().GetSeason(kind)->Score, 0u);
    ExpectTheServerKnowsThis();
}

}  // namespace
