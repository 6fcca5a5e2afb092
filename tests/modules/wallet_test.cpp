/*
 * Checks the arithmetic of currency conversions, then the wallet that uses it. The wallet changes
 * its balances before the server answers and logs an event once the server has agreed. Known
 * currencies come from the constructor, the login answer and a separate request for types, and
 * giving an unknown one throws.
 */
#include "protocol/routes/wallet.h"

#include <google/protobuf/empty.pb.h>

#include "modules/wallet/currency_converter.h"
#include "modules/wallet/module_wallet.h"
#include "modules/wallet/wallet_module.h"
#include "protocol/wallet/convert_currency.pb.h"
#include "protocol/wallet/currency_types_response.pb.h"
#include "protocol/wallet/wallet_authenticate_or_create_hook_response.pb.h"
#include "scripted_server.h"

namespace modules::wallet {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(CurrencyConverterTest, TakesTheFirstEntryThatJoinsTwoCurrencies) {
    // A ratio of 0 counts as no conversion. For hard to soft the earlier soft to hard entry sets
    // the rate, read backwards: 100 soft cost 100 * 0.02 = 2 hard, where the later entry would
    // give 1, and 3 hard give 3 / 0.02 = 150. Fractions round up, even tiny ones: 100 * 0.07 is
    // slightly above 7 as a double and gives 8.
    const std::vector<Conversion> conversions = {
        {"hard", "gold", 0}, {"soft", "hard", 0.02}, {"hard", "soft", 100}, {"a", "b", 0.07}, {"hard", "all", 1e30}};
    const CurrencyConverter converter(conversions);
    EXPECT_FALSE(converter.CanConvertCurrency("hard", "gold"));
    EXPECT_FALSE(converter.CanConvertCurrency("b", "a"));
    EXPECT_EQ(converter.GetPriceForAmount("hard", "soft", 100), 2);
    EXPECT_EQ(converter.GetConversionResult("hard", "soft", 3), 150);
    EXPECT_EQ(converter.GetConversionResult("a", "b", 100), 8);
    EXPECT_THROW(converter.GetConversionResult("hard", "all", 1), std::overflow_error);
    EXPECT_THROW(converter.GetPriceForAmount("b", "a", 1), std::invalid_argument);
}

class WalletTest : public testing::ModuleTest {
protected:
    void LogIn() {
        protos::WalletAuthenticateOrCreateHookResponse response;
        auto& hard = *response.mutable_wallet()->add_currencies();
        hard.set_currency_type("hard");
        hard.set_amount(10);
        response.add_currency_types("soft");
        wallet.OnAuthenticateOrCreate(response);
        loop.RunFrame();
    }
    void Convert(const char* conversions) { wallet.Configuration().Receive(conversions)(); }
    std::int64_t Balance(const char* type) const { return wallet.Cache().GetBalance(type); }

    // "tickets" is known from the start, without the server naming it.
    WalletModule wallet{queue, {"tickets"}};
};

TEST_F(WalletTest, EveryKnownCurrencyHasABalanceWhenTheObserversLook) {
    std::vector<std::int64_t> seen;
    const auto observing = wallet.Cache().Changed.Subscribe([&] {
        for (const char* type : {"hard", "soft", "tickets"}) seen.push_back(Balance(type));
    });
    LogIn();
    // The observer ran once, and by then the currencies without a pocket had their zeros too.
    EXPECT_THAT(seen, ElementsAre(10, 0, 0));
    EXPECT_EQ(events.size(), 1u);
    EXPECT_THROW(wallet.Give("", {{"gold", 1}}), NonExistingCurrencyException);

    client.MockRoute<routes::CurrencyTypes>([](const google::protobuf::Empty&) {
        protos::CurrencyTypesResponse answer;
        answer.add_currency_types("gold");
        return answer;
    });
    EXPECT_THAT(*Wait(wallet.RequestCurrencyTypes()).Value, ElementsAre("gold"));
    // This login doesn't name gold, so its balance of 0 depends on the types requested before.
    LogIn();
    EXPECT_EQ(Balance("gold"), 0);
}

TEST_F(WalletTest, ConversionsShowAtOnceAndAreReportedWithThePriceThatWasPaid) {
    LogIn();
    events.clear();
    Convert(
        R"({"Conversions": [{"From": "hard", "To": "soft", "Ratio": 100}, {"From": "hard", "To": "gold", "Ratio": 1}]})");
    // The configuration loses its conversions before the answer arrives. The event must still show
    // the 3 hard that were taken, 250 / 100 rounded up, so the price can't be worked out again
    // afterwards.
    client.MockRoute<routes::ConvertCurrency>([this](const protos::ConvertCurrencyArgs& args) {
        EXPECT_EQ(args.destination_amount(), 250);
        Convert(R"({"Conversions": []})");
        return protos::ConvertCurrencyResponse();
    });
    // There is a conversion to gold, but the wallet doesn't know the currency.
    EXPECT_THROW(Wait(wallet.ConvertCurrency("hard", "gold", 1, "")), NonExistingCurrencyException);
    EXPECT_EQ(Balance("hard"), 10) << "nothing is taken for what can't be given";

    EXPECT_FALSE(Wait(wallet.ConvertCurrency("hard", "soft", 250, "shop")).has_value());
    EXPECT_EQ(Balance("hard"), 7);
    EXPECT_EQ(Balance("soft"), 250);
    EXPECT_THAT(events,
                ElementsAre("wallet.ConvertCurrency "
                            R"(earn_transaction={"currency_type":"soft","amount":250,"balance":250,"kind":"shop"} )"
                            R"(spend_transaction={"currency_type":"hard","amount":3,"balance":7,"kind":"shop"})"));
}

TEST_F(WalletTest, ACheatThatTheServerRefusesIsNotReported) {
    LogIn();
    events.clear();
    // The route isn't scripted, so the server refuses. The 5 stay in the balance all the same, and
    // just the event is missing.
    EXPECT_TRUE(Wait(wallet.EarnCurrency("hard", 5, "")).has_value());
    EXPECT_EQ(Balance("hard"), 15);
    EXPECT_THAT(events, IsEmpty());
}

}  // namespace
}  // namespace modules::wallet
