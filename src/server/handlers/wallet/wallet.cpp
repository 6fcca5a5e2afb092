/*
 * Converts, lists and hands out the player's currencies. Conversions come from the \"wallet\"
 * configuration and the known currencies from the currencies configuration. The routes check their
 * arguments first and then change balances through Spend and Earn alone. Earning at will is a
 * cheat and has to pass RequireCheats.
 */
#include "protocol/routes/wallet.h"

#include <google/protobuf/empty.pb.h>

#include <memory>
#include <stdexcept>

#include "base/json_fill.h"
#include "metagame/economy/currencies/metagame_currencies_config.h"
#include "modules/wallet/currency_converter.h"
#include "protocol/routes/wallet_cheats.h"
#include "protocol/wallet/convert_currency.pb.h"
#include "protocol/wallet/currency_types_response.pb.h"
#include "protocol/wallet/earn_currency.pb.h"
#include "server/configurations.h"
#include "server/handlers/cheats/cheats.h"
#include "server/handlers/economy/balances.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

namespace {

// Returns a reference into the parsed configuration, so callers use it within the request and
// don't keep it. The function passed to As tells how to parse the JSON.
const std::vector<modules::wallet::Conversion>& GetConversions(const RouteContext& context) {
    using modules::wallet::WalletConfig;
    return context.Configs()
        .As<WalletConfig>("wallet",
                          [](const std::string& json) {
                              const auto config = std::make_shared<WalletConfig>();
                              base::FillFromJson(*config, json);
                              return config;
                          })
        .Conversions;
}

void RequireCurrency(const RouteContext& context, const std::string& type) {
    Require(Config<metagame::MetagameCurrenciesConfig>(context).FindCurrencyConfig(type) != nullptr,
            "No currency " + type);
}

}  // namespace

const Serve<routes::ConvertCurrency> convertCurrency([](RouteContext& context,
                                                        const protos::ConvertCurrencyArgs& args) {
    const std::string& from = args.source_currency_type();
    const std::string& to = args.destination_currency_type();
    const modules::wallet::CurrencyConverter converter(GetConversions(context));
    RequireCurrency(context, to);
    // The pair is checked before a price is asked for. An amount of 0 passes; a negative one would
    // turn the spending and earning round.
    Require(args.destination_amount() >= 0 && converter.CanConvertCurrency(from, to), "No conversion");
    try {
        // The client names what it wants to receive, and the price in the source currency is
        // worked out from that.
        Spend(context, {from, converter.GetPriceForAmount(from, to, args.destination_amount())});
    } catch (const std::overflow_error&) {
        // A price too large for its type is more than a balance could hold, so the player hears
        // the same as anyone who can't afford it.
        throw Refusal{"400", "Not enough " + from};
    }
    // Reached only when Spend didn't throw, so nothing is earned without being paid for.
    Earn(context, {to, args.destination_amount()});
});

const Serve<routes::CurrencyTypes> currencyTypes([](RouteContext& context, const google::protobuf::Empty&) {
    protos::CurrencyTypesResponse answer;
    for (const auto& currency : Config<metagame::MetagameCurrenciesConfig>(context).Currencies) {
        answer.add_currency_types(currency.Type);
    }
    return answer;
});

const Serve<routes::EarnCurrency> earnCurrency([](RouteContext& context, const protos::EarnCurrencyArgs& args) {
    RequireCheats(context);
    RequireCurrency(context, args.currency_type());
    // Without this a negative amount would take currency away; 0 is let through.
    Require(args.amount() >= 0, "A negative amount");
    Earn(context, {args.currency_type(), args.amount()});
    protos::EarnCurrencyResponse answer;
    // The answer repeats the type and amount that were asked for, not the new balance.
    answer.set_currency_type(args.currency_type());
    answer.set_amount(args.amount());
    return answer;
});

}  // namespace server
