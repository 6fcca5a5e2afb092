/*
 * Runs a purchase: converts currencies if the balance is short, takes the price and delivers the
 * goods, then tells the server. BuyProduct wraps this in a report, Buy does the spending, and
 * ConvertMissing comes first and may wait for the player. They share one Attempt, and an error in
 * one step keeps the later ones from running.
 */
#include "modules/store/attempt_purchase_handler.h"

#include <algorithm>

#include "foundation/logging/logger.h"
#include "modules/store/purchase_report.h"
#include "modules/store/store_provider.h"
#include "protocol/routes/store.h"
#include "protocol/store/buy_product_args.pb.h"
#include "protocol/store/content.pb.h"
#include "session/dispatch/task_callbacks.h"

namespace modules::store {

using foundation::Logger;
using session::MetagameError;
using wallet::ConversionPair;
using wallet::Currency;

// Shared by pointer, so that the flag set in ConvertMissing reaches the report in BuyProduct.
// Placement is the reason given there, passed on to the wallet with the conversion and the
// spending.
struct AttemptPurchaseHandler::Attempt {
    std::string ProductId;
    std::string Placement;
    bool ConvertedCurrencies = false;
};

namespace {

MetagameError ProductNotFound(const std::string& productId) {
    return {"404", "Product id not found " + productId + ".", {}};
}
MetagameError ProductReachedSupplyLimit() {
    return {"400", "This Product doesn't have enough supply to complete the purchase.", {}};
}
MetagameError UnsufficientCurrencies() {
    return {"402", "Not enough currencies to make this purchase.", {}};
}
MetagameError FailedToConvertCurrencies() {
    return {"400", "The player doesn't have enough hard currency to complete the purchase.", {}};
}
MetagameError PlayerDeclinedCurrencyConversion() {
    return {"400", "The player doesn't have the required soft currency and declined to convert from hard", {}};
}

AttemptPurchaseHandler::Outcome Failure(MetagameError error) {
    return {std::nullopt, std::move(error)};
}

// Why the product can't be bought, whatever the player has.
std::optional<MetagameError> Validate(const ProductRef& product, const std::string& productId) {
    // The null check has to come first, as the next line reads the product. A limited product
    // passes with a supply of 1 and fails with 0.
    if (!product) return ProductNotFound(productId);
    if (product->IsSupplyLimited && product->Supply < 1) return ProductReachedSupplyLimit();
    return std::nullopt;
}

// What the conversions cost, and what the price itself takes of the same currencies.
std::vector<Currency> GetFullCost(const std::vector<ConversionPair>& pairs, const std::vector<Currency>& price) {
    // For a price of 100 gold and 10 gems, with the gold converted from 5 gems, this gives 5 gems
    // and 10 gems. Gold is left out, because no conversion takes from it.
    std::vector<Currency> cost;
    for (const ConversionPair& pair : pairs) cost.push_back(pair.Source);
    for (const Currency& part : price) {
        const bool isSpentTwice =
            std::ranges::any_of(pairs, [&](const ConversionPair& pair) { return pair.Source.Type == part.Type; });
        if (isSpentTwice) cost.push_back(part);
    }
    return cost;
}

}  // namespace

engine::Task<AttemptPurchaseHandler::Outcome> AttemptPurchaseHandler::BuyProduct(std::string productId,
                                                                                 std::string reason) {
    // An unknown id ends before there is a report. ConvertMissing relies on this check, since it
    // reads the price before it validates the product.
    if (!store_.GetStore().GetProduct(productId)) co_return Failure(ProductNotFound(productId));
    const auto attempt = std::make_shared<Attempt>(Attempt{productId, reason});
    const PurchaseReport report(productId, reason);
    auto buying = Buy(attempt);
    Outcome outcome = co_await buying;
    if (outcome) {
        report.Succeeded(attempt->ConvertedCurrencies);
    } else {
        report.Failed(outcome.Error->Msg);
    }
    co_return outcome;
}

engine::Task<AttemptPurchaseHandler::Outcome> AttemptPurchaseHandler::Buy(AttemptRef attempt) {
    auto converting = ConvertMissing(attempt);
    std::optional<MetagameError> error = co_await converting;
    if (error) co_return Failure(*error);

    // The player may have taken their time, and the catalogue may be another.
    const ProductRef product = store_.GetStore().GetProduct(attempt->ProductId);
    // When the balance covers the price, ConvertMissing returns before its own validation, so this
    // is the first look at the supply.
    error = Validate(product, attempt->ProductId);
    if (error) co_return Failure(*error);
    // Paying comes before delivery, so a failed payment gives out nothing. Nothing is awaited
    // between the lookup above and the change of supply below.
    if (!host_.Wallet.Spend(attempt->Placement, product->Price.Currencies)) co_return Failure(UnsufficientCurrencies());
    host_.Deliver(product->Content);
    --product->Supply;

    protos::BuyProductArgs args;
    args.set_product_id(product->Id);
    auto request = Request<routes::BuyProduct>(args);
    const auto answer = co_await request;
    if (!answer) co_return Failure(*answer.Error);
    // This content is only returned. Deliver has already run with the content of the catalogue.
    co_return Outcome{content::Content::FromProto(*answer.Value), std::nullopt};
}

// Does nothing when the balances cover the price.
engine::Task<std::optional<MetagameError>> AttemptPurchaseHandler::ConvertMissing(AttemptRef attempt) {
    wallet::IWallet& wallet = host_.Wallet;
    // Keeps the product, and the price that refers into it, alive during the wait, even if the
    // catalogue is replaced.
    const ProductRef product = store_.GetStore().GetProduct(attempt->ProductId);
    const std::vector<Currency>& price = product->Price.Currencies;
    if (wallet.HasEnoughCurrency(price)) co_return std::nullopt;
    // Comes before the question, so that the player isn't asked to convert for a product that is
    // sold out.
    if (const auto error = Validate(product, attempt->ProductId)) co_return error;

    const std::vector<Currency> missing = wallet.MissingCurrencies(price);
    std::vector<std::string> types;
    for (const Currency& currency : missing) types.push_back(currency.Type);
    if (!wallet.ExistsConversionsTo(types)) co_return FailedToConvertCurrencies();

    const std::vector<ConversionPair> pairs = wallet.GetConversionPairs(missing);
    auto asking = AskPlayer(pairs);
    const bool isAccepted = co_await asking;
    // Balances are checked after the answer, as they may have changed during the wait. Acceptance
    // alone isn't enough: they must cover the conversions too.
    std::optional<MetagameError> error;
    if (!isAccepted) {
        error = PlayerDeclinedCurrencyConversion();
    } else if (!wallet.HasEnoughCurrency(GetFullCost(pairs, price))) {
        error = FailedToConvertCurrencies();
    }
    if (error) {
        Logger::Default()->LogError(error->Msg);
        co_return error;
    }

    attempt->ConvertedCurrencies = true;
    // Not awaited: a failed request is logged and doesn't stop the purchase. Buy goes on to Spend
    // at once, so the converted amounts have to be in the wallet before the server answers.
    session::ToCallbacks<void>(wallet.ConvertCurrencies(attempt->Placement, pairs),
                               [](const engine::Task<>& converted) {
                                   if (session::FailureOf(converted))
                                       Logger::Default()->LogError("Currency conversion request failed.");
                               });
    co_return std::nullopt;
}

engine::Task<bool> AttemptPurchaseHandler::AskPlayer(std::vector<ConversionPair> pairs) const {
    const engine::CompletionSource<bool> answer;
    // Captures copies and not this, so the question doesn't depend on the handler still being
    // there when it runs.
    session::ThreadDispatcher::Default()->Dispatch([confirm = host_.Confirm, pairs = std::move(pairs), answer] {
        confirm(pairs, [answer](bool isAccepted) { answer.SetValue(isAccepted); });
    });
    // The token ends the wait when the handler goes, even if the player never answers.
    return engine::WithToken(answer.Task(), Life());
}

}  // namespace modules::store
