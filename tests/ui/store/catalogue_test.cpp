// Buys all that is on sale by pressing: each product once, for its price, with what it shows.
#include <gmock/gmock.h>

#include <algorithm>
#include <map>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/monthly_cards/metagame_monthly_card_cache.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "tour/playtest/playtest.h"

namespace {

// For a section that two screens share.
enum class Sells { All, ForMoney, ForCoins };

// One row for each place that sells something; the Catalogue test runs once for each row. A row
// says how to get there, how a purchase is confirmed and which account plays.
struct Counter {
    const char* Section;
    const char* Way;  // from the hub
    // Presses between the product's card, which has the product's id as its name, and the payment, if any.
    const char* Confirm = "confirmButton";
    const char* Account = "week";
    Sells Share = Sells::All;
};

// These are macros and not constants because neighbouring string literals are joined by the
// compiler: STORE " store_tab_guild_store" becomes a single script.
#define STORE "press TabBarButtonMainHub[0] libraryButton"
#define OFFERS "press offers_label"

const Counter Counters[] = {
    {"main_store", STORE, "purchaseButton"},
    {"guild_store", STORE " store_tab_guild_store", "purchaseButton"},
    {"disband_store", STORE " store_tab_disband_store", "purchaseButton"},
    {"gauntlet_store", STORE " store_tab_gauntlet_store", "purchaseButton"},
    {"diamond_shop_double", "press buttonStore"},
    {"diamond_shop", OFFERS " store_section_diamond_shop_name"},
    {"daily_deals", OFFERS " merchant_ship_tab store_section_daily_deals_name"},
    {"biweekly_deals", OFFERS " merchant_ship_tab store_section_biweekly_deals_name"},
    {"special_deals", OFFERS " merchant_ship_tab"},
    {"kickoff_set", OFFERS " store_section_kickoff_set_name", "confirmButton", "day"},
    {"limited_offers", OFFERS " store_section_limited_offers_name"},
    {"monthly_cards", OFFERS " store_section_monthly_cards_name"},
    {"advancement_rewards", OFFERS " advancement_rewards"},
    {"gauntlet_pass", OFFERS " season_passes_tab", nullptr},
    {"season_heroexp_pass", OFFERS " season_passes_tab season_heroexp_pass", nullptr},
    {"vip_shop", R"(state '{"dataPlayer":{"vipExp":90000000}}'; )" OFFERS " \"VIP\""},
    {"contextual_deals", "press deal_header", nullptr},
    {"kings_road", OFFERS " event_deals_title", "confirmButton", "week", Sells::ForMoney},
    {"kings_road", "press events_label exchangeTab exchangeCard", nullptr, "week", Sells::ForCoins},
};

// The presses for the products that have no card.
const std::map<std::string, std::string> Buttons = {
    {"special_daily_set", "bundleButton continueButton"},
    {"special_complete_set", "bundleButton complete_set continueButton"},
    {"00000000-0000-0000-0001-000000000001", "buyButton[0]"},
    {"00000000-0000-0000-0001-000000000002", "buyButton[1]"},
    {"advancement", "purchaseButton"},
    {"gauntlet_pass", "unlockButton purchaseButton"},
    {"heroexp_pass", "unlockButton purchaseButton"},
};

class Catalogue : public testing::TestWithParam<Counter> {
protected:
    bool Sees(const std::string& name) { return test.Player().Sees(name); }

    // Presses whatever selects the product. The table of buttons comes first; other products are
    // looked for by id, turning pages while they are out of sight.
    void Choose(const metagame::StoreProduct& product) {
        if (const auto button = Buttons.find(product.Id); button != Buttons.end())
            return test.Play("press " + button->second);
        // Pages forward as far as it goes, then back, so the product is found from any starting
        // page. A loop ends when the product is seen or its arrow is gone. The two names for going
        // back belong to different screens.
        for (const std::string arrow : {"nextButton", "prevButton", "previousButton"}) {
            while (!Sees(product.Id) && Sees(arrow)) test.Play("press " + arrow + "; advance 0.5");
        }
        if (product.SectionId != "contextual_deals") return test.Play("press " + product.Id);
        // A deal lists the first option of each slot as its rewards.
        if (Sees("btn_customize")) test.Play("press btn_customize; advance 1");
        while (Sees("DealSlotsPopupView")) test.Play("press options/ItemView[0] confirmButton; advance 1");
        // Deals have no card with their id; they are bought from the popup that is already open.
        test.Play("press confirmButton");
    }

    // What the wallet is to hold afterwards.
    std::map<std::string, std::int64_t> WalletAfter(const metagame::StoreProduct& product) {
        // Both main currencies start with a change of 0, so they are compared even when a product
        // does not touch them.
        std::map<std::string, std::int64_t> amounts = {{"hard", 0}, {"soft", 0}};
        for (const auto& price : metagame::GetPriceCurrencies(product)) amounts[price.Type()] -= price.Amount();
        std::vector<metagame::Reward> rewards = metagame::GetRewards(product);
        // A monthly card is no currency itself; what reaches the wallet at once is listed with the
        // card.
        if (rewards.at(0).Category == metagame::Categories::MonthlyCard)
            rewards = test.Provider().MonthlyCardCache().GetMonthlyCard(rewards[0].Type).PurchaseRewards();
        for (const auto& reward : rewards) {
            if (reward.Category == metagame::Categories::Currency) amounts[reward.Type] += reward.Amount;
        }
        // Turns the changes into totals, so this must run before the purchase. With 1000 soft, a
        // price of 300 and a reward of 50, the change is -250 and the total 750.
        for (auto& [type, amount] : amounts) amount += test.Provider().CurrenciesCache().GetCurrencyAmount(type);
        return amounts;
    }

    // Takes the product by value, because the purchase changes the store's cache while the old
    // supply is still needed for the comparison at the end.
    void Buy(const metagame::StoreProduct product) {
        SCOPED_TRACE(product.Id);
        const auto expected = WalletAfter(product);
        Choose(product);
        // A free product is handed over without a confirmation, so there is no button to press.
        if (GetParam().Confirm && !metagame::IsFree(product)) test.Play(std::string("press ") + GetParam().Confirm);
        if (product.IsIap())
            test.Play("expect PlayMoneyView/priceText \"" + metagame::GetPriceIap(product) + "\"; press payButton");
        // Waits up to four rounds for the rewards. A new hero is introduced first and has to be
        // closed. If the popup never comes, the expectation below reports it.
        for (int i = 0; i < 4 && !Sees("RewardPopupView"); ++i)
            test.Play(Sees("HeroIntroView") ? "advance 6; back" : "advance 1");
        test.Play("expect RewardPopupView; advance 1; back; advance 3");

        for (const auto& [type, amount] : expected)
            EXPECT_EQ(test.Provider().CurrenciesCache().GetCurrencyAmount(type), amount) << type;
        const auto left = test.Provider().StoreCache().GetProduct(product.Id);
        if (product.IsSupplyLimited) {
            // A product that is sold out may vanish from the store, which counts as a supply of 0.
            // With 3 on sale, 2 must be left.
            EXPECT_EQ(left ? left->Supply : 0, product.Supply - 1);
        }
    }

    tour::Playtest test{{.Account = GetParam().Account}};
};

TEST_P(Catalogue, EachProductCostsItsPriceAndBringsWhatItShows) {
    // Enough of each currency, so that no purchase fails for want of means.
    test.Play("have hard 90000; have soft 900000; have currency_guild_coin 90000; have currency_hero_coins 90000");
    test.Play("have currency_gauntlet_token 90000; have currency_kings_road_coin 900");
    test.Play(GetParam().Way);
    const metagame::ProductList products = test.Provider().StoreCache().GetProductsBySectionId(GetParam().Section);
    // Without this an empty section would pass, as the loop would buy nothing.
    ASSERT_FALSE(products.empty());

    for (const auto& product : products) {
        // The expression names the group to which the product does not belong. A product without a
        // price in currencies gives ForCoins, so a row marked ForCoins skips it and one marked
        // ForMoney buys it. A row marked All matches neither and skips nothing.
        if (GetParam().Share == (product->Price.Currencies.empty() ? Sells::ForCoins : Sells::ForMoney)) continue;
        // A pack of gems is on sale once its double form is gone.
        if (const auto doubled = test.Provider().StoreCache().GetProduct(product->Id + "_double")) Buy(*doubled);
        Buy(*product);
    }
    // Checked once after the last purchase, so any difference that a purchase left between game
    // and server shows here.
    test.ExpectInSync();
    EXPECT_THAT(test.Problems(), testing::IsEmpty());
}

// Test names must be unique. The section kings_road has two rows, and the suffix tells them apart.
INSTANTIATE_TEST_SUITE_P(Store, Catalogue, testing::ValuesIn(Counters), [](const auto& counter) {
    return std::string(counter.param.Section) + (counter.param.Share == Sells::ForCoins ? "_coins" : "");
});

// Announcements sell nothing, and the steps of packs are products only once they are pressed.
TEST(Store, TheCatalogueIsWalkedWhole) {
    tour::Playtest test;
    for (const auto& product : test.Provider().StoreCache().GetAllProducts()) {
        if (product->SectionId.ends_with("_popup")) continue;
        // The section is a std::string, so it is compared with the table's char pointers by
        // content and not by address. A product in a section without a row fails here, which keeps
        // the table complete.
        EXPECT_NE(std::ranges::find(Counters, product->SectionId, &Counter::Section), std::end(Counters))
            << product->Id;
    }
}

}  // namespace
