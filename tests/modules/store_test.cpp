/*
 * Checks purchases and catalogue updates with a real wallet and store on top of scripted routes.
 * LogIn plays the server's login answer to both modules, then a purchase goes through the supply
 * check, the balances, a possible conversion, the server and the delivery. The counters in the
 * fixture show how often the player was asked and how often content arrived. A catalogue answer is
 * taken whole or refused whole, and the old one stays after a refusal.
 */
#include "protocol/routes/store.h"

#include <google/protobuf/empty.pb.h>

#include "modules/store/attempt_purchase_handler.h"
#include "modules/store/store_provider.h"
#include "modules/wallet/module_wallet.h"
#include "modules/wallet/wallet_module.h"
#include "protocol/routes/wallet.h"
#include "protocol/store/buy_product_args.pb.h"
#include "protocol/store/content.pb.h"
#include "protocol/store/get_store_content_and_base_skus_response.pb.h"
#include "protocol/store/get_store_content_response.pb.h"
#include "protocol/store/store_authenticate_or_create_hook_response.pb.h"
#include "protocol/wallet/convert_currency.pb.h"
#include "protocol/wallet/wallet_authenticate_or_create_hook_response.pb.h"
#include "scripted_server.h"

namespace modules {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using wallet::Currency;

// A negative supply makes a product without a limit, but the number itself is still written into
// the message.
protos::Product MakeProduct(const std::string& id, const std::vector<Currency>& price, int supply) {
    protos::Product product;
    product.set_id(id);
    product.set_type("static");
    for (const Currency& part : price) {
        auto& currency = *product.mutable_price()->add_currencies();
        currency.set_name(part.Type);
        currency.set_amount(part.Amount);
    }
    product.set_is_supply_limited(supply >= 0);
    product.set_supply(supply);
    return product;
}

class StoreTest : public testing::ModuleTest {
protected:
    StoreTest() {
        // Receive returns a function that applies the configuration, hence the second pair of
        // brackets. One hard buys 100 soft or 1 dust.
        wallet.Configuration().Receive(R"({"Conversions": [{"From": "hard", "To": "soft", "Ratio": 100},
                                                           {"From": "hard", "To": "dust", "Ratio": 1}]})")();
    }

    // All four types are announced, so a currency without a pocket is still known and has a
    // balance of 0. The frame runs before the events are cleared, so what the login logs doesn't
    // reach the test.
    void LogIn(const std::vector<Currency>& balances, const protos::Product& product) {
        protos::WalletAuthenticateOrCreateHookResponse money;
        for (const char* type : {"soft", "dust", "hard", "gem"}) money.add_currency_types(type);
        for (const Currency& balance : balances) {
            auto& pocket = *money.mutable_wallet()->add_currencies();
            pocket.set_currency_type(balance.Type);
            pocket.set_amount(balance.Amount);
        }
        wallet.OnAuthenticateOrCreate(money);
        protos::StoreAuthenticateOrCreateHookResponse catalogue;
        *catalogue.mutable_store_content()->add_products() = product;
        store.OnAuthenticateCreate(catalogue);
        loop.RunFrame();
        events.clear();
    }
    std::string Balances() const {
        std::string text;
        for (const char* type : {"soft", "dust", "hard"}) text += std::to_string(wallet.Cache().GetBalance(type)) + " ";
        return text;
    }

    // Each of these refers to ones above it: pays to the wallet, purchases to the store and pays.
    // They have to stay in this order.
    wallet::WalletModule wallet{queue};
    wallet::ModuleWallet pays{wallet, "hard"};
    store::StoreProvider store{queue};
    bool acceptsConversion = true;
    int delivered = 0;
    int asked = 0;
    // The question about a conversion is answered within the call, with whatever acceptsConversion
    // says at that moment.
    store::AttemptPurchaseHandler purchases{
        queue,
        store,
        {pays, [this](const content::Content&) { ++delivered; },
         [this](const std::vector<wallet::ConversionPair>&, const std::function<void(bool)>& accepted) {
             ++asked;
             accepted(acceptsConversion);
         }}};
};

TEST_F(StoreTest, PurchasesChangeTheBalancesOnlyWhenTheyCanBePaidWhole) {
    client.MockRoute<routes::BuyProduct>([](const protos::BuyProductArgs& args) {
        protos::Content content;
        content.add_items()->set_item_info_id(args.product_id());
        return content;
    });
    client.MockRoute<routes::ConvertCurrency>(
        [](const protos::ConvertCurrencyArgs&) { return protos::ConvertCurrencyResponse(); });
    const std::string tooPoor = "The player doesn't have enough hard currency to complete the purchase.";
    // A conversion buys just what is missing, and its price is rounded up. In "converted", 240 of
    // 250 soft are missing, which cost 3 hard, so 2 of 5 are left and no soft. Two price parts in
    // one currency are added up: 30 and 30 with 40 at hand need 20 more, for 1 hard. In the two
    // cases that fail after the question, the hard currency is needed twice: 3 and 3 make 6, but
    // there are 5. Nothing is taken then, although the player had agreed.
    const struct {
        const char* name;
        std::vector<Currency> price, balances;
        int supply;
        bool accepts;
        std::string error;
        const char* left;
        int asked;
    } cases[] = {
        {"enough", {{"soft", 30}}, {{"soft", 100}}, -1, true, "", "70 0 0 ", 0},
        {"free", {}, {}, -1, true, "", "0 0 0 ", 0},
        {"the last one", {{"soft", 30}}, {{"soft", 30}}, 1, true, "", "0 0 0 ", 0},
        {"sold out",
         {{"soft", 1}},
         {{"soft", 1}},
         0,
         true,
         "This Product doesn't have enough supply to complete the purchase.",
         "1 0 0 ",
         0},
        {"sold out and too poor",
         {{"soft", 1}},
         {{"hard", 1}},
         0,
         true,
         "This Product doesn't have enough supply to complete the purchase.",
         "0 0 1 ",
         0},
        {"converted", {{"soft", 250}}, {{"soft", 10}, {"hard", 5}}, -1, true, "", "0 0 2 ", 1},
        {"declined",
         {{"soft", 250}},
         {{"hard", 5}},
         -1,
         false,
         "The player doesn't have the required soft currency and declined to convert from hard",
         "0 0 5 ",
         1},
        {"nothing converts to it", {{"gem", 1}}, {{"hard", 5}}, -1, true, tooPoor, "0 0 5 ", 0},
        {"each conversion is affordable alone",
         {{"soft", 300}, {"dust", 3}},
         {{"hard", 5}},
         -1,
         true,
         tooPoor,
         "0 0 5 ",
         1},
        {"the price needs the source itself",
         {{"soft", 300}, {"hard", 3}},
         {{"hard", 5}},
         -1,
         true,
         tooPoor,
         "0 0 5 ",
         1},
        {"one currency twice", {{"soft", 30}, {"soft", 30}}, {{"soft", 40}, {"hard", 1}}, -1, true, "", "0 0 0 ", 1},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        acceptsConversion = each.accepts;
        asked = delivered = 0;
        // The fixture is shared by all cases, so each one logs in again to replace the balances
        // and the product of the case before.
        LogIn(each.balances, MakeProduct("chest", each.price, each.supply));
        const auto outcome = Wait(purchases.BuyProduct("chest", "hub"));
        EXPECT_EQ(outcome ? "" : outcome.Error->Msg, each.error);
        EXPECT_EQ(outcome.Value.has_value(), each.error.empty());
        EXPECT_EQ(Balances(), each.left);
        EXPECT_EQ(asked, each.asked);
        EXPECT_EQ(delivered, each.error.empty() ? 1 : 0);
        // The supply goes down even without a limit: -1 becomes -2 after a purchase.
        EXPECT_EQ(store.GetStore().GetProduct("chest")->Supply, each.supply - delivered);
        // One event for the attempt and at least one for how it ended, refusals included.
        ASSERT_GE(events.size(), 2u);
        EXPECT_EQ(events.front(), "store.BuyProductAttempted product_id=chest placement=hub");
    }
}

TEST_F(StoreTest, RefusedPurchasesAreReportedAndKeepWhatWasDoneLocally) {
    LogIn({{"soft", 100}}, MakeProduct("chest", {{"soft", 30}}, -1));
    // No route is scripted, so the server refuses after the price was taken locally. The 30 soft
    // are not given back.
    const auto outcome = Wait(purchases.BuyProduct("chest", ""));
    EXPECT_EQ(outcome.Error->Code, "404");
    EXPECT_EQ(Balances(), "70 0 0 ");
    EXPECT_THAT(events, Contains("store.BuyProductFailed product_id=chest reason=" + outcome.Error->Msg));

    events.clear();
    // An unknown product is refused before the attempt is logged.
    EXPECT_EQ(Wait(purchases.BuyProduct("ring", "")).Error->Msg, "Product id not found ring.");
    EXPECT_THAT(events, IsEmpty());
}

TEST_F(StoreTest, CataloguesReplaceEachOtherWholeOrNotAtAll) {
    LogIn({}, MakeProduct("old", {}, -1));
    // The value here is an error: this route isn't scripted, and the old catalogue has to survive
    // that.
    EXPECT_TRUE(Wait(store.GetStoreContent()).has_value());
    EXPECT_TRUE(store.GetStore().GetProduct("old"));

    protos::GetStoreContentAndBaseSKUsResponse answer;
    *answer.mutable_store_content()->add_products() = MakeProduct("new", {}, -1);
    answer.mutable_store_content()->mutable_products(0)->mutable_price()->set_sku("gold");
    // Two entries for the same SKU are allowed here, and the first one gives the fallback price.
    for (const char* price : {"1 EUR", "2 EUR"}) {
        auto& sku = *answer.mutable_store_content()->add_product_skus();
        sku.set_sku("gold");
        sku.set_fallback_price(price);
    }
    // Of these two orders, the one with a metagame order is kept as pending.
    answer.add_pending_orders()->set_id("foreign");
    answer.add_pending_orders()->set_id("ours");
    answer.mutable_pending_orders(1)->mutable_metagame_order();
    // The answer is captured by reference, so changes made to it further down are served by the
    // next request.
    client.MockRoute<routes::GetStoreContentAndBaseSKUs>([&](const google::protobuf::Empty&) { return answer; });
    // Base SKUs are stricter than the fallback prices above: a second "gold" makes the whole
    // answer fail, even with an equal price.
    for (int i = 0; i < 2; ++i) {
        auto& sku = *answer.add_base_product_skus();
        sku.set_sku("gold");
        sku.set_reference_price(1.5f);
    }
    EXPECT_TRUE(Wait(store.GetStoreContentAndBaseSKUs()).has_value()) << "one SKU has two prices";
    EXPECT_TRUE(store.GetStore().GetProduct("old"));

    answer.mutable_base_product_skus()->RemoveLast();
    int priced = 0;
    const auto listening = store.PricesAvailable.Subscribe([&] { ++priced; });
    EXPECT_FALSE(Wait(store.GetStoreContentAndBaseSKUs()).has_value());
    EXPECT_FALSE(store.GetStore().GetProduct("old"));
    EXPECT_EQ(store.GetStore().GetProduct("new")->FallbackPrice, "1 EUR");
    EXPECT_EQ(store.GetStore().SKUs.at("gold").Price, "1.5");
    ASSERT_EQ(store.GetStore().PendingOrders.size(), 1u);
    EXPECT_EQ(store.GetStore().PendingOrders.front().Id, "ours");
    EXPECT_EQ(priced, 1);
    // A single event for three requests shows that the two failed ones logged nothing.
    EXPECT_THAT(events, ElementsAre("store.StoreContentUpdated product_ids=[\"new\"]"));
}

}  // namespace
}  // namespace modules
