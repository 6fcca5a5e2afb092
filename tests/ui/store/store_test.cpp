/*
 * Checks buying in the store, from payment through delivery and refund to the mail that makes up
 * for a failed delivery, and the choices and prices behind it. Most tests script a Playtest of
 * their own through the screens and then compare the client's caches with the expected balance.
 * Goods that aren't on sale are first added on the server by PutOnSale. The last two tests call
 * the selection and price functions directly, without a game.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <limits>

#include "engine/device/files.h"
#include "engine/driver/host.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/premium/metagame_purchase_gift_cache.h"
#include "metagame/economy/rewards/reward.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/social/mailbox/metagame_mailbox_cache.h"
#include "protocol/data_store.pb.h"
#include "server/handlers/store/play_money.h"
#include "server/handlers/store/player_store.h"
#include "tour/playtest/playtest.h"
#include "ui/screens/store/contextual/deal_selection.h"
#include "ui/screens/store/deals/deals_partial_view_controller.h"
#include "ui/screens/store/diamonds/diamond_packs.h"
#include "ui/screens/store/purchase/price.h"

namespace {

// Emptying the balance first makes later amounts equal to what was bought. The script stops right
// after the confirmation, so each test decides for itself how the payment goes on.
constexpr const char* AskForGems = "have hard 0; press buttonStore gems_300_double confirmButton";

std::int64_t Gems(tour::Playtest& test) {
    return test.Provider().CurrenciesCache().Hard();
}

TEST(PlayMoney, APackDoublesOnceUnlocksTheGiftAndCanBeRefunded) {
    tour::Playtest test;
    test.Play(AskForGems);
    // Cancelling is the player's own choice, so no error popup may follow it.
    test.Play("press PlayMoneyView/btn_cancel; expect-no GenericPopupView");
    EXPECT_EQ(Gems(test), 0);
    test.Play("press gems_300_double confirmButton payButton; expect RewardPopupView; advance 1; back");
    test.Play("press gems_300 confirmButton payButton; expect RewardPopupView");
    // The first purchase counts double and the second doesn't: 620 + 310 = 930. The second press
    // already uses the plain name gems_300, as the doubled offer is good for one purchase.
    EXPECT_EQ(Gems(test), 930);
    EXPECT_TRUE(test.Provider().PurchaseGiftCache().GetPurchaseGift("default").CanClaim);
    EXPECT_FALSE(test.Provider().PurchaseGiftCache().GetPurchaseGift("patron").CanClaim);
    const std::string events = engine::ReadFile(test.Host().Device().Folders().persistent + "/events.log").value();
    // The cancelled attempt is logged as a failure and the paid one as a success, under the same
    // product name.
    EXPECT_THAT(events, testing::ContainsRegex("BuyProductFailed.*gems_300_double"));
    EXPECT_THAT(events, testing::ContainsRegex("BuyProductSucceeded.*gems_300_double"));

    test.OnServer([](server::RouteContext& context) { server::RefundLastPayment(context); });
    // The refund happens on the server and the client hears of it later, so the balance is waited
    // for. Taking back the last payment leaves 930 - 310 = 620.
    EXPECT_TRUE(test.Player().Until([&] { return Gems(test) == 620; }));
    test.ExpectInSync();
}

TEST(PlayMoney, AServerWithoutItSaysSo) {
    tour::Playtest test({.PlayMoney = false});
    test.Play(AskForGems);
    // The same request must end in a message before any payment view opens.
    test.Play("expect error_store_purchases_unavailable; expect-no PlayMoneyView");
    EXPECT_EQ(Gems(test), 0);
}

TEST(PlayMoney, WhatWasPaidForAndNotDeliveredComesByMail) {
    tour::Playtest test;
    test.Play(AskForGems);
    // Only the delivery fails, after the payment has been made. That is the case in which the
    // player would otherwise have paid for nothing.
    test.Play(
        "fail deliverOrder OXI-600 error_generic_desc; press payButton; expect GenericPopupView; well; advance 2");
    EXPECT_EQ(Gems(test), 0);
    test.Play("back; back; back; expect pending_purchased_rewards_on_mailbox");
    const auto& mails = test.Provider().MailboxCache().Entries();
    // Exactly one mail: none would lose the purchase, two would deliver it twice.
    EXPECT_EQ(std::ranges::count_if(mails, [](const auto& mail) { return mail->GetTitle() == "Your purchase"; }), 1);
}

TEST(Store, OneThatCannotBeLoadedSaysSoAndComesBackByItself) {
    tour::Playtest test;
    // The new day calls for new offers just while scheduleOffers fails, so the open store has
    // nothing to show on the shelf.
    test.Play("press TabBarButtonMainHub[0] libraryButton; expect StoreView; fail scheduleOffers; skip 1d");
    // Nothing is pressed after "well": the shelf has to retry on its own within the 31 that are
    // advanced.
    test.Play("expect store_shelf_failed; well; advance 31; expect-no store_shelf_failed; expect NonIapStoreItemView");
}

// For goods that the content doesn't sell at present. Gives the product's id.
std::string PutOnSale(tour::Playtest& test, const std::string& sectionId, const metagame::Reward& reward) {
    protos::DataStoreProductCreation product;
    product.set_sectionid(sectionId);
    product.set_issupplylimited(true);
    product.set_initialsupply(1);
    auto& price = *product.mutable_price()->add_currencies();
    price.set_key("hard");
    price.set_value(10);
    *product.add_rewards() = reward.ToProto();
    std::string id;
    test.Start();
    // The server makes up the id, and the callback hands it out through the captured reference.
    // Start comes before this because the callback needs a running server.
    test.OnServer([&](server::RouteContext& context) {
        id = server::AddProduct(context, product, std::numeric_limits<std::int32_t>::max());
    });
    // Started again after the product was added, so that the test goes on with a store that
    // includes it.
    test.Start();
    return id;
}

TEST(Store, GearThatWouldImproveAHeroIsMarkedAndNamesThem) {
    tour::Playtest test;
    const std::string gear = PutOnSale(test, "gauntlet_store", {"gear", "gear_balance_foot_9", 1});
    test.Play("press TabBarButtonMainHub[0] libraryButton store_tab_gauntlet_store; expect notificationImage");
    test.Play("expect speechBubble; advance 1");
    EXPECT_THAT(test.Problems(), testing::IsEmpty());
    // The product's id doubles as the name of its element on the screen, which is why PutOnSale
    // returns it.
    test.Play("press " + gear + " searchButton; expect star_below_could_put_this_equipment; expect ItemView");
}

TEST(Store, WhatHasNoTileIsConfirmedInWords) {
    tour::Playtest test;
    // A pass is a reward without a tile to draw, which leads to the popup that confirms in words.
    const std::string pass = PutOnSale(test, "daily_deals", {"premium", "season_gauntlet_pass", 1});
    test.Play("press offers_label merchant_ship_tab store_section_daily_deals_name " + pass);
    test.Play("expect StoreNoRewardIconsBuyConfirmationPopupView; advance 1");
    EXPECT_THAT(test.Problems(), testing::IsEmpty());
}

TEST(ContextualDeal, BringsWhatWasChosenForThePriceThatWasChosen) {
    tour::Playtest test;
    // Both balances are emptied so that the totals below are exactly what the deal brought. The
    // second price is chosen to differ from the default, which is the first.
    test.Play("have hard 0; have currency_dust 0; open FlexibleDeal; press pricesButtons[1] confirmButton");
    test.Play("press options/ItemView[0] btn_next options/ItemView[2] btn_confirm");
    test.Play(
        "press confirmButton; expect PlayMoneyView/priceText \"$14.99\"; press payButton; expect RewardPopupView");
    EXPECT_EQ(Gems(test), 900);
    EXPECT_EQ(test.Provider().CurrenciesCache().Dust(), 360);
    test.ExpectInSync();
}

// The text holds one choice for each slot, split by semicolons, then a bar and the index of the
// price. -1 means not chosen yet; a slot with a single option is chosen from the start, as 0.
TEST(ContextualDeal, ARememberedChoiceThatNoLongerFitsGivesWayToTheDefault) {
    metagame::ContextualDealMetadata deal;
    const metagame::ContextualDealMetadata::Slot fixed(1), two(2);
    deal.FlexSlots = {{fixed, two}, {two}};
    deal.FlexPrice.resize(2);
    // The first price has two slots, the second only one. "0;2|0" names a third option where there
    // are two, and "0;1|7" a price that doesn't exist, so both fall back. "0;1|1" has a choice too
    // many for the second price: the price is kept and its slot starts unchosen. Without a bar, as
    // in "0;1", the price is the first.
    const std::pair<const char*, const char*> cases[] = {
        {"", "0;-1|0"},      {"0;1", "0;1|0"},  {"1|1", "1|1"},      {"0;2|0", "0;-1|0"},
        {"0;1|7", "0;-1|0"}, {"0;1|1", "-1|1"}, {"x;y|z", "0;-1|0"},
    };
    for (const auto& [stored, read] : cases) EXPECT_EQ(ui::DealSelection::Parse(stored, deal).ToText(), read) << stored;
}

TEST(Products, PricesBonusesEndsAndPairs) {
    metagame::StoreProduct forGems;
    EXPECT_EQ(metagame::GetPriceIap(forGems), "price_free");
    forGems.Price.Currencies.push_back({"hard", 360});
    EXPECT_THAT(metagame::GetPriceIap(forGems),
                testing::AllOf(testing::HasSubstr("iconHard"), testing::EndsWith("360")));

    // The share is taken out of the total, not added on top: a tenth of 110 is 11, which leaves
    // 99. A negative share counts as no bonus.
    EXPECT_EQ(ui::SplitBonus(110, 0.1f), (ui::PackAmounts{99, 11}));
    EXPECT_EQ(ui::SplitBonus(980, -1), (ui::PackAmounts{980, 0}));

    const auto endless = std::make_shared<metagame::StoreProduct>(),
               ending = std::make_shared<metagame::StoreProduct>();
    ending->IsTimeLimited = true;
    ending->AvailabilityEnd = 50;
    // Products without a time limit don't count, so the earliest end is 50, ahead of the 90 passed
    // in. The largest int64 stands for no end at all and gives nullopt.
    EXPECT_EQ(ui::GetFirstEnd({endless, ending}, 90), 50);
    EXPECT_EQ(ui::GetFirstEnd({endless}, std::numeric_limits<std::int64_t>::max()), std::nullopt);
    // A pack of the second list takes the place of the one at the same position in the first;
    // positions without a counterpart keep theirs.
    EXPECT_THAT(ui::PairDiamondPacks({endless, endless}, {ending}), testing::ElementsAre(ending, endless));
}

}  // namespace
