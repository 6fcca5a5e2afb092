/*
 * ConvertCurrency and EarnCurrency change the cache first, then ask the server and, once it
 * agrees, report the change as an event. Give and SpendCurrencies make no request: they change the
 * cache and report at once. A log-in replaces the balances, and the downloaded configuration
 * replaces the conversions that ConvertCurrency works with. The cache throws on an unknown type or
 * a negative amount before a request is made, so the server isn't asked for a change that failed
 * here.
 */
#include "modules/wallet/wallet_module.h"

#include <google/protobuf/empty.pb.h>

#include "base/json_fill.h"
#include "foundation/logging/logger.h"
#include "modules/events.h"
#include "modules/wallet/currency_converter.h"
#include "protocol/catalog/modules/wallet/convert_currency.pb.h"
#include "protocol/catalog/modules/wallet/currencies_balance.pb.h"
#include "protocol/catalog/modules/wallet/earn_currency.pb.h"
#include "protocol/catalog/modules/wallet/spend_currency.pb.h"
#include "protocol/routes/wallet.h"
#include "protocol/routes/wallet_cheats.h"
#include "protocol/wallet/convert_currency.pb.h"
#include "protocol/wallet/currency_types_response.pb.h"
#include "protocol/wallet/earn_currency.pb.h"
#include "protocol/wallet/wallet_authenticate_or_create_hook_response.pb.h"

namespace modules::wallet {

namespace events = catalog::modules::wallet;
using foundation::Logger;
using session::MetagameError;

namespace {

// The balance is that after the change.
events::Transaction Transaction(const WalletCache& cache, const std::string& type, std::int64_t amount,
                                const std::string& kind) {
    // Has to be called after the cache was changed, and throws for a type without a balance.
    events::Transaction transaction;
    transaction.set_currency_type(type);
    transaction.set_amount(amount);
    transaction.set_balance(cache.GetBalance(type));
    transaction.set_kind(kind);
    return transaction;
}

void ReportEarned(const events::Transaction& transaction) {
    events::EarnCurrency event;
    *event.mutable_earn_transaction() = transaction;
    SendEventLater(event);
}

}  // namespace

WalletModule::WalletModule(session::IMetagameRequestHandler& queue, const std::vector<std::string>& currencyTypes)
    : ModuleClient(queue) {
    cache_.AddCurrencyTypes(currencyTypes);
}

void WalletModule::OnAuthenticateOrCreate(const protos::WalletAuthenticateOrCreateHookResponse& response) {
    WalletCache::Balances balances;
    for (const protos::WalletPocket& pocket : response.wallet().currencies()) {
        // If a currency has two pockets, the last one counts.
        balances[pocket.currency_type()] = pocket.amount();
    }
    // The types go first, so that SetCurrencies gives those without a pocket a balance of 0 before
    // it raises Changed.
    cache_.AddCurrencyTypes({response.currency_types().begin(), response.currency_types().end()});
    cache_.SetCurrencies(std::move(balances));

    events::CurrenciesBalance event;
    // Read from the cache, since balances has been moved from and lacked the types at 0.
    for (const auto& [type, amount] : cache_.Currencies()) {
        events::WalletCurrency& balance = *event.add_balances();
        balance.set_currency_type(type);
        balance.set_amount(amount);
    }
    SendEventLater(event);
}

foundation::ConfigInfo WalletModule::Configuration() {
    return {"wallet", [this, life = Life()](const std::string& json) -> std::function<void()> {
                // Reading and applying are two steps: this one fills a config of its own, and the
                // function it returns puts the conversions in the cache, unless life is cancelled
                // by then.
                WalletConfig config;
                base::FillFromJson(config, json);
                return [this, life, config = std::move(config)] {
                    if (!life.IsCancelled()) cache_.SetConversions(config.Conversions);
                };
            }};
}

WalletModule::Outcome WalletModule::ConvertCurrency(std::string source, std::string destination,
                                                    std::int64_t destinationAmount, std::string kind) {
    // With 5 hard, a ratio of 10 and 25 soft wanted, the price is 3: hard falls to 2 at once and
    // soft rises by 25. If this throws, no request is made.
    const std::int64_t price = ConvertTo(cache_, destinationAmount, source, destination);
    Logger::Default()->LogDebug("Converting {0} currencies to get {1} {2} on server.", source, destinationAmount,
                                destination);
    protos::ConvertCurrencyArgs args;
    args.set_source_currency_type(source);
    args.set_destination_currency_type(destination);
    args.set_destination_amount(destinationAmount);
    auto request = Request<routes::ConvertCurrency>(args);
    const auto answer = co_await request;
    if (!answer) co_return answer.Error;

    // Reached only when the server agreed. The price is the one from before the wait, but the
    // balances are read now and include whatever else has changed meanwhile.
    events::ConvertCurrency event;
    *event.mutable_spend_transaction() = Transaction(cache_, source, price, kind);
    *event.mutable_earn_transaction() = Transaction(cache_, destination, destinationAmount, kind);
    SendEventLater(event);
    Logger::Default()->LogDebug("Currencies converted successfully on server.");
    co_return std::nullopt;
}

engine::Task<session::Answer<std::vector<std::string>>> WalletModule::RequestCurrencyTypes() {
    using Types = session::Answer<std::vector<std::string>>;
    Logger::Default()->LogDebug("Requesting currency types from server.");
    auto request = Request<routes::CurrencyTypes>(google::protobuf::Empty());
    const auto answer = co_await request;
    if (!answer) co_return Types{std::nullopt, answer.Error};
    const auto& types = answer.Value->currency_types();
    const std::vector<std::string> list(types.begin(), types.end());
    // From here on GetBalance answers 0 for new types instead of throwing.
    cache_.AddCurrencyTypes(list);
    co_return Types{list, std::nullopt};
}

WalletModule::Outcome WalletModule::EarnCurrency(std::string type, std::int64_t amount, std::string kind) {
    cache_.EarnCurrency(type, amount);
    Logger::Default()->LogDebug("Earning {0} {1} currencies on server", amount, type);
    protos::EarnCurrencyArgs args;
    args.set_currency_type(type);
    args.set_amount(amount);
    auto request = Request<routes::EarnCurrency>(args);
    const auto answer = co_await request;
    if (!answer) co_return answer.Error;
    ReportEarned(Transaction(cache_, type, amount, kind));
    co_return std::nullopt;
}

void WalletModule::Give(const std::string& kind, const std::vector<Currency>& currencies) {
    for (const Currency& currency : currencies) {
        // Currencies are given one by one: if one throws, those before it stay given and reported.
        cache_.EarnCurrency(currency.Type, currency.Amount);
        ReportEarned(Transaction(cache_, currency.Type, currency.Amount, kind));
    }
}

bool WalletModule::SpendCurrencies(const std::string& kind, const std::vector<Currency>& currencies) {
    // Checks the sums before anything is taken: with a balance of 10, a price of twice 6 is
    // refused and the balance stays 10. An empty price is paid without an event.
    if (!HasEnoughCurrency(currencies)) return false;
    for (const Currency& currency : currencies) {
        cache_.SpendCurrency(currency.Type, currency.Amount);
        // One event for each entry, with the balance after it: from 20, a price of twice 6 reports
        // 14 and then 8.
        events::SpendCurrency event;
        *event.mutable_spend_transaction() = Transaction(cache_, currency.Type, currency.Amount, kind);
        SendEventLater(event);
    }
    return true;
}

std::vector<Currency> WalletModule::MissingCurrencies(const std::vector<Currency>& price) const {
    WalletCache::Balances sums;
    for (const Currency& part : price) {
        if (part.Amount < 0) throw std::invalid_argument("Cannot spend negative amount of currency");
        sums[part.Type] += part.Amount;
    }
    std::vector<Currency> missing;
    for (const auto& [type, amount] : sums) {
        const std::int64_t balance = cache_.GetBalance(type);
        // A debt adds to what is missing: at a balance of -5, a price of 10 lacks 15, and even a
        // price of 0 lacks 5.
        if (balance < amount) missing.push_back({type, amount - balance});
    }
    return missing;
}

}  // namespace modules::wallet
