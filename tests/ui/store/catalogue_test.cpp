// Buys all that is on sale by pressing: each product once, for its price, with what it shows.
#include <gmock/gmock.h>

#include <map>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "tour/playtest/playtest.h"

namespace {

// For a section that two screens share.
enum class Sells { All, ForMoney, ForCoins };

struct Counter {
    const char* Section;
    const char* Way;  // from the hub
    // Presses between the product's card, which has the product's id as its name, and the payment, if any.
    const char* Confirm = "confirmButton";
    const char* Account = "week";
    Sells Share = Sells::All;
};

#define STORE "press TabBarButtonMainHub[0] libraryButton"
#define OFFERS "press offers_label"

const Counter Counters[] = {
    {"main_store", STORE, "purchaseButton"},
    {"guild_store", STORE " store_tab_guild_store", "purchaseButton"},
    {"disband_store", STORE " store_tab_disband_store", "purchaseButton"},
    {"gauntlet_store", STORE " store_tab_gauntlet_store", "purchaseButton"},
    {"diamond_shop_double", "press buttonStore"},
    {"daily_deals", OFFERS " merchant_ship_tab store_section_daily_deals_name"},
    {"biweekly_deals", OFFERS " merchant_ship_tab store_section_biweekly_deals_name"},
    {"kickoff_set", OFFERS " store_section_kickoff_set_name", "confirmButton", "day"},
    {"limited_offers", OFFERS " store_section_limited_offers_name"},
    {"kings_road", OFFERS " event_deals_title", "confirmButton", "week", Sells::ForMoney},
    {"kings_road", "press events_label exchangeTab exchangeCard", nullptr, "week", Sells::ForCoins},
};

class Catalogue : public testing::TestWithParam<Counter> {};

TEST_P(Catalogue, EachProductCostsItsPriceAndBringsWhatItShows) {
    tour::Playtest test({.Account = GetParam().Account});
    test.Play("have hard 90000; have soft 900000; have currency_guild_coin 90000; have currency_hero_coins 90000");
    test.Play("have currency_gauntlet_token 90000; have currency_kings_road_coin 900");
    test.Play(GetParam().Way);
    const metagame::ProductList products = test.Provider().StoreCache().GetProductsBySectionId(GetParam().Section);
    ASSERT_FALSE(products.empty());

    const auto& wallet = test.Provider().CurrenciesCache();
    for (const auto& shown : products) {
        const metagame::StoreProduct product = *shown;
        if (GetParam().Share == (product.Price.Currencies.empty() ? Sells::ForCoins : Sells::ForMoney)) continue;
        SCOPED_TRACE(product.Id);
        std::map<std::string, std::int64_t> expected = {{"hard", 0}, {"soft", 0}};
        for (const auto& price : metagame::GetPriceCurrencies(product)) expected[price.Type()] -= price.Amount();
        for (const auto& reward : metagame::GetRewards(product)) {
            if (reward.Category == "currency") expected[reward.Type] += reward.Amount;
        }
        for (auto& [type, amount] : expected) amount += wallet.GetCurrencyAmount(type);

        test.Play("press " + product.Id);
        if (GetParam().Confirm && !metagame::IsFree(product)) test.Play(std::string("press ") + GetParam().Confirm);
        if (product.IsIap()) test.Play("press payButton");
        for (int i = 0; i < 4 && !test.Player().Sees("RewardPopupView"); ++i)
            test.Play(test.Player().Sees("HeroIntroView") ? "advance 6; back" : "advance 1");
        test.Play("expect RewardPopupView; advance 1; back; advance 3");

        for (const auto& [type, amount] : expected) EXPECT_EQ(wallet.GetCurrencyAmount(type), amount) << type;
        EXPECT_EQ(test.Provider().StoreCache().GetProduct(product.Id)->Supply, product.Supply - 1);
    }
    test.ExpectInSync();
    EXPECT_THAT(test.Problems(), testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(Store, Catalogue, testing::ValuesIn(Counters), [](const auto& counter) {
    return std::string(counter.param.Section) + (counter.param.Share == Sells::ForCoins ? "_coins" : "");
});

}  // namespace
