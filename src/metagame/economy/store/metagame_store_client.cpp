/*
 * Runs the player's dealings with the store: loading it, buying, claiming late orders, resetting
 * offers, customizing bundles and exchanging currencies. A purchase starts in BuyProduct and goes
 * either through Pay, for real money, or through SendPurchase, and both end in Deliver when they
 * succeed. Where the rewards are known beforehand, the game spends and delivers at once and lines
 * up with the server's answer later. The store cache is the shared state: loads fill it, purchases
 * read products from it, and the loading mark keeps ordinary refreshes from overlapping.
 */
#include "metagame/economy/store/metagame_store_client.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "analytics/catalogue/analytics_wrapper.h"
#include "engine/core/log.h"
#include "foundation/localization/localization_extensions.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/items/items.h"
#include "metagame/economy/premium/metagame_purchase_gift_cache.h"
#include "metagame/economy/rewards/reward_helper.h"
#include "metagame/economy/store/content_rewards.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/economy/store/ticket_exchange.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "modules/store/attempt_purchase_handler.h"
#include "modules/store/purchase_report.h"
#include "modules/store/store_provider.h"
#include "protocol/base.pb.h"
#include "protocol/claim_pending_orders.pb.h"
#include "protocol/consume_currency.pb.h"
#include "protocol/customize_bundle.pb.h"
#include "protocol/exchange_item.pb.h"
#include "protocol/get_store_offers.pb.h"
#include "protocol/play_money.pb.h"
#include "protocol/refund.pb.h"
#include "protocol/reset_offer.pb.h"
#include "protocol/reward.pb.h"
#include "protocol/routes/custom_store.h"
#include "protocol/select_store_special_deal_hero.pb.h"
#include "protocol/simple_bool.pb.h"
#include "protocol/store/content.pb.h"
#include "session/requests/imetagame_request_handler.h"

namespace metagame {

using analytics::AnalyticsWrapper;

namespace {

// The game pays and delivers by itself, so the module's wallet covers every price and never converts.
class StoreWallet final : public modules::wallet::IWallet {
public:
    using Currencies = std::vector<modules::wallet::Currency>;
    using Pairs = std::vector<modules::wallet::ConversionPair>;

    bool HasEnoughCurrency(const Currencies&) const override { return true; }
    bool Spend(const std::string&, const Currencies&) override { return true; }
    Currencies MissingCurrencies(const Currencies&) const override { return {}; }
    bool ExistsConversionsTo(const std::vector<std::string>&) const override { return false; }
    Pairs GetConversionPairs(const Currencies&) const override { return {}; }
    engine::Task<> ConvertCurrencies(const std::string&, const Pairs&) override { return engine::DoneTask(); }
};

}  // namespace

// The order of the members counts: they are initialized as declared, and Purchases is handed both
// Wallet and Catalogue, so it has to come after them. Its last callback answers every question
// with false.
struct MetagameStoreClient::Module {
    explicit Module(session::IMetagameRequestHandler& queue)
        : Catalogue(queue),
          Purchases(queue, Catalogue,
                    {Wallet, [](const auto&) {}, [](const auto&, const auto& accepted) { accepted(false); }}) {}

    StoreWallet Wallet;
    modules::store::StoreProvider Catalogue;
    modules::store::AttemptPurchaseHandler Purchases;
    // Stays true after the first log-in, so that later ones leave the cache filled.
    bool HasLoggedIn = false;
};

// Holds what a purchase needs until the server has answered. It is passed to the coroutines by
// value, so the product and the callbacks live on after BuyProduct has returned.
struct MetagameStoreClient::Purchase {
    modules::store::ProductRef Product;
    // When true, spending, delivery and the success callback come before the request, and the
    // answer only settles the rest.
    bool IsOptimistic = false;
    std::string Origin;
    RewardsCallback Success;
    FailureCallback Failure;

    std::vector<Reward> Delivered = {};  // before the server has answered

    // Product "p1" of section "daily" gives "StoreBuyProduct:daily:p1".
    std::string SpendOrigin() const { return "StoreBuyProduct:" + Product->SectionId + ":" + Product->Id; }
};

namespace {

void CountQuestSteps(MetagameProvider& provider, std::string_view sectionId) {
    for (const std::string_view step : GetQuestSteps(sectionId)) provider.QuestCache().OptNotifyStep(step, 1);
}

// Only the server can draw a faction. Who has bought a card asks for its days next, which the server has to know then.
bool NeedsTheServer(const Reward& reward) {
    // One such reward is enough to make the whole purchase wait for the answer, see BuyProduct.
    return reward.Category == Categories::MonthlyCard ||
           (reward.Category == Categories::Gear && reward.Faction == "random");
}

}  // namespace

MetagameStoreClient::MetagameStoreClient(MetagameProvider& provider)
    : RewardingClient(provider), module_(std::make_unique<Module>(provider.Queue())) {}

// Defined here because std::unique_ptr needs the complete Module to delete it.
MetagameStoreClient::~MetagameStoreClient() = default;

void MetagameStoreClient::SubscribeToRoutes() {
    Subscribe<routes::RefreshStorePush>([this](const protos::DefaultPush&) { RefreshStore(true).Forget(); });
    // Money was given back, and so is what it had bought.
    Subscribe<routes::RefundPush>([this](const protos::RefundResponse& refund) {
        Provider().CurrenciesCache().SpendCurrency({Currencies::Hard, refund.hardcurrencyamount()}, "Refund");
        // A negative amount takes the experience away again.
        Provider().PlayerCache().AddVIPExp(-refund.vipexpamount());
    });
}

void MetagameStoreClient::OnAuthenticated(const protos::StoreAuthenticateOrCreateHookResponse& store) {
    module_->Catalogue.OnAuthenticateCreate(store);
}

void MetagameStoreClient::OnLoggedIn() {
    // Who comes back over a lost line may have the store open: it shows what it had until it is loaded anew.
    if (!std::exchange(module_->HasLoggedIn, true)) Provider().StoreCache().ClearCache();
    RefreshAndClaimOrders().Forget();
}

engine::Task<> MetagameStoreClient::RefreshAndClaimOrders() {
    auto refreshing = RefreshStore(true);
    co_await refreshing;
    // Asked only after the load, because UpdateCache sets this flag from the store's orders. The
    // result of the load isn't looked at: after a failed one the flag is what it was before.
    if (Provider().StoreCache().HasPendingOrders()) ClaimPendingOrders({}).Forget();
}

engine::Task<Result<RewardsOutput>> MetagameStoreClient::ClaimPendingOrders(engine::CancellationToken token) {
    // Copied into both callbacks; whichever runs completes the task that is returned.
    const engine::CompletionSource<Result<RewardsOutput>> end;
    AnalyticsWrapper::ClaimPendingOrdersBackendCall();
    // Off the queue, where a failure ends nothing else: the next log-in claims again.
    RequestOffQueue<routes::ClaimPendingOrders>(
        protos::DefaultArgs(),
        [this, end](const protos::ClaimPendingOrdersResponse& answer) {
            const std::vector<Reward> rewards = ToRewards(answer.rewards());
            const RewardsOutput output = Rewards().ApplyRewards(rewards, {}, false, false);
            // Swaps "pending" for "claimed". The claimed mark outlives further loads until
            // ClearClaimedPendingOrders removes it.
            Provider().StoreCache().ClearPendingOrders();
            AnalyticsWrapper::ClaimPendingOrdersBackendResult(ToAnalytics(rewards));
            end.SetValue(output);
        },
        [end](const std::string& code) { end.SetValue(Error(code, Error::Unexplained)); });
    return engine::WithToken(end.Task(), std::move(token));
}

// Does nothing, successfully, while a load is under way or the cache is current. A forced refresh
// always gets through, because Invalidate both marks the cache as outdated and starts a new count
// of loads.
engine::Task<Result<>> MetagameStoreClient::RefreshStore(bool forceRefresh) {
    MetagameStoreCache& cache = Provider().StoreCache();
    if (forceRefresh) cache.Invalidate();
    if (!cache.ShouldRefresh()) co_return Result<>();
    // Lives until the coroutine ends, whichever co_return it takes, so an early error can't leave
    // the cache marked as loading.
    const auto loading = cache.SetIsLoading();
    auto scheduling = RequestOffQueueTask<routes::ScheduleOffers>(protos::DefaultArgs());
    const Result<protos::DefaultResponse> scheduled = co_await scheduling;
    // An error here ends the refresh before the cache is touched, so the old products stay
    // visible.
    if (!scheduled) co_return scheduled.Error;
    auto refreshing = RefreshStoreContent();
    const Result<> refreshed = co_await refreshing;
    co_return refreshed;
}

// Fetches offers and content and puts them into the cache together. It doesn't set the loading
// mark; callers hold one around it.
engine::Task<Result<>> MetagameStoreClient::RefreshStoreContent() {
    for (bool isLatest = false; !isLatest;) {
        auto fetchingOffers = RefreshTask<routes::GetStoreOffers>(protos::DefaultArgs());
        auto fetchingContent = engine::WithToken(module_->Catalogue.GetStoreContent(), CancellationToken());
        const Result<protos::GetStoreOffersResponse> offers = co_await fetchingOffers;
        if (!offers) co_return offers.Error;
        const int changesMade = Queue().ChangesMade();
        const std::optional<MetagameError> error = co_await fetchingContent;
        if (error) co_return Error(*error);
        // At once: a purchase counts in the catalogue, and the player looks at the cache.
        Provider().StoreCache().UpdateCache(module_->Catalogue.GetStore(), offers.Data.datastoreoffers());
        // If the count was 7 before the wait for the content and is 8 after it, something changed
        // meanwhile and the content may not include it. The cache takes what came, and another
        // round fetches both again until the count holds still.
        isLatest = Queue().ChangesMade() == changesMade;
    }
    co_return Result<>();
}

// Every refusal here comes before anything is spent or delivered, so a failed check leaves the
// player's state as it was.
void MetagameStoreClient::BuyProduct(const std::string& productId, RewardsCallback success, FailureCallback failure) {
    const auto product = Provider().StoreCache().GetProduct(productId);
    if (!product) return Fail(failure, "error_store_product_id_not_found");
    const std::vector<Reward> rewards = GetRewards(*product);
    // The rewards decide whether the purchase can run ahead of the server. The origin names the
    // way of paying, the section and the product, as in "store:free:daily:p1".
    Purchase purchase{
        product, std::ranges::none_of(rewards, NeedsTheServer),
        fmt::format("store:{}:{}:{}", IsFree(*product) ? "free" : "noniap", product->SectionId, product->Id),
        std::move(success), std::move(failure)};
    if (product->IsIap()) {
        // Checked before Pay, which uses the pointer without asking.
        if (!payments_) return Fail(purchase.Failure, foundation::Localize("error_store_unavailable"));
        // Real money is never booked ahead: even rewards that are known beforehand wait until the
        // payment has succeeded.
        purchase.IsOptimistic = false;
        return Pay(std::move(purchase)).Forget();
    }
    if (!HasSupplies(*product)) return Fail(purchase.Failure, "error_store_product_has_no_supplies");
    const std::vector<Currency> price = GetPriceCurrencies(*product);
    if (!Provider().CurrenciesCache().HasEnoughCurrencies(MergeCurrencies(price))) {
        return Fail(purchase.Failure, "error_store_enough_currency");
    }
    // Everything the server will confirm happens here first. The success callback therefore runs
    // before the request, and if the server refuses later, the failure callback runs as well.
    if (purchase.IsOptimistic) {
        CountQuestSteps(Provider(), product->SectionId);
        Provider().CurrenciesCache().SpendCurrencies(price, purchase.SpendOrigin());
        const RewardsOutput output = Rewards().ApplyRewards(rewards, purchase.Origin, true, false);
        // Kept so that Deliver can compare it with what the server gave.
        purchase.Delivered = output.Delivered;
        if (purchase.Success) purchase.Success(output);
    }
    // Moved away last, since the steps above still read the purchase.
    SendPurchase(std::move(purchase)).Forget();
}

engine::Task<> MetagameStoreClient::SendPurchase(Purchase purchase) {
    // The module doesn't know of changes that are held back.
    Provider().BeforeRequest.Raise();
    auto buying = engine::WithToken(module_->Purchases.BuyProduct(purchase.Product->Id, {}), CancellationToken());
    const session::Answer<modules::content::Content> bought = co_await buying;
    if (!bought) {
        const MetagameError& error = *bought.Error;
        Fail(purchase.Failure, foundation::Localize("error_store_purchase_failed", error.Code,
                                                    foundation::Localize(Error(error).Message)));
        engine::LogError("MetagameStoreClient.BuyProduct ERROR [code: {}] [message: {}]", error.Code, error.Msg);
        // The spending and the rewards booked ahead no longer match the server. They aren't undone
        // one by one; a resync is asked for instead.
        if (purchase.IsOptimistic) Provider().FlowControl().Resync();
        co_return;
    }
    // A purchase that ran ahead did both in BuyProduct, and repeating them would count the quest
    // steps and charge the price twice.
    if (!purchase.IsOptimistic) {
        CountQuestSteps(Provider(), purchase.Product->SectionId);
        Provider().CurrenciesCache().SpendCurrencies(GetPriceCurrencies(*purchase.Product), purchase.SpendOrigin());
    }
    Deliver(purchase, *bought.Value);
}

// The last step of both ways to buy. What the server sent decides the rewards, not what the
// product promised.
void MetagameStoreClient::Deliver(const Purchase& purchase, const modules::content::Content& content) {
    const std::vector<Reward> rewards = GetRewards(content);
    RewardsOutput output;
    if (purchase.IsOptimistic) {
        // These rewards were applied already, so only the two lists are passed on to be lined up;
        // ApplyRewards would give them a second time.
        Rewards().SyncRewards(purchase.Delivered, rewards);
    } else {
        output = Rewards().ApplyRewards(rewards, purchase.Origin, false, false);
        // Sets what was applied against the summed rewards that the product promises.
        output = Rewards().SyncMailedRewards(output, RewardHelper::SumRewards(GetRewards(*purchase.Product)));
    }
    // The supply of a product can change through the shared reference without the cache noticing,
    // so observers are told from here.
    Provider().StoreCache().NotifyObservers();
    // A purchase that ran ahead has called this in BuyProduct, so each success is reported once.
    if (!purchase.IsOptimistic && purchase.Success) purchase.Success(output);
}

engine::Task<> MetagameStoreClient::Pay(Purchase purchase) {
    // Made before the payment starts; each of the two outcomes below reports to it once.
    const modules::store::PurchaseReport report(purchase.Product->Id, {});
    auto paying = engine::WithToken(payments_->Pay(*purchase.Product), CancellationToken());
    const Result<modules::content::Content> paid = co_await paying;
    if (paid) {
        report.Succeeded(false);
        --purchase.Product->Supply;
        // A store that was loaded while the player paid may be from before the payment.
        const MetagameStoreCache& cache = Provider().StoreCache();
        // A load fills the cache with new product objects, so the same id with another object, or
        // none, means that the store was replaced during the payment. This is worked out before
        // Deliver, whose observers and callback may start a load themselves.
        const bool isStale = cache.IsLoading() || cache.GetProduct(purchase.Product->Id) != purchase.Product;
        Deliver(purchase, paid.Data);
        if (isStale) RefreshStore(true).Forget();
    } else {
        report.Failed(paid.Error.Message);
        Fail(purchase.Failure, paid.Error.Message);
    }
}

engine::Task<Result<bool>> MetagameStoreClient::AcceptsPlayMoney() {
    auto asking = RequestTask<routes::AcceptsPlayMoney>(protos::DefaultArgs());
    const Result<protos::BoolResponse> answer = co_await asking;
    if (!answer) co_return answer.Error;
    co_return answer.Data.result();
}

// Two requests in a row: the payment returns an order id, and the delivery of that order returns
// the content. The strings are taken by value because the coroutine can outlive the caller's own.
engine::Task<Result<modules::content::Content>> MetagameStoreClient::PayWithPlayMoney(std::string productId,
                                                                                      std::string sku) {
    protos::PayWithPlayMoneyArgs payment;
    payment.set_productid(productId);
    payment.set_sku(sku);
    auto paying = RequestTask<routes::PayWithPlayMoney>(payment);
    const Result<protos::PayWithPlayMoneyResponse> paid = co_await paying;
    if (!paid) co_return paid.Error;
    // Done as soon as the payment has passed, so the gifts are up to date even if the delivery
    // fails.
    Provider().PurchaseGiftCache().UpdateCache(paid.Data.datapurchasegifts());

    protos::DeliverOrderArgs order;
    order.set_orderid(paid.Data.orderid());
    auto delivering = RequestTask<routes::DeliverOrder>(order);
    const Result<protos::Content> delivered = co_await delivering;
    if (delivered) co_return modules::content::Content::FromProto(delivered.Data);
    // The payment has gone through although the delivery failed, so the store is loaded again and
    // claims the order if it is listed as pending. The caller gets the error code with a text
    // about a delay.
    RefreshAndClaimOrders().Forget();
    co_return Error(delivered.Error.Code, "error_store_delivery_delayed");
}

engine::Task<Result<>> MetagameStoreClient::ResetOffer(std::string offerId) {
    MetagameStoreCache& cache = Provider().StoreCache();
    // A copy, so counting the reset in the cache below doesn't change the offer that the price is
    // taken from.
    const StoreOffer offer = cache.GetStoreOffer(offerId);
    // Nothing to pay for counts as success, and no request is sent.
    if (!offer.HasResetCost()) co_return Result<>();
    // One reading of the clock serves the check, the price and the reset, so they can't disagree
    // around the moment of renewal.
    const std::int64_t now = Provider().SafeClock().Now();
    // Nobody pays for new goods that are on their way by themselves.
    if (offer.UnixRefreshAt <= now) co_return Result<>();
    const Currency price = offer.GetResetCost(now);
    if (!Provider().CurrenciesCache().HasEnoughCurrency(price)) {
        co_return Error({}, foundation::Localize("insufficient_currencies", GetNameLocalizationKey(price)));
    }
    Provider().CurrenciesCache().SpendCurrency(price, "StoreResetOffer:" + offerId);
    // Counted before the request, so the section shows its new state while the server works.
    cache.OptResetOffer(offerId, now, Provider().SafeClock().SameDayMidnight());
    // Marks the load for the request as well as for the content after it, so an unforced
    // RefreshStore stands back until the new goods are in.
    const auto loading = cache.SetIsLoading();
    protos::ResetOfferArgs args;
    args.set_offerid(offerId);
    auto resetting = RequestTask<routes::ResetOffer>(args);
    const Result<protos::DefaultResponse> reset = co_await resetting;
    if (!reset) co_return reset.Error;
    // Calls the content part directly: RefreshStore would see the mark held above and return
    // without loading.
    auto refreshing = RefreshStoreContent();
    const Result<> refreshed = co_await refreshing;
    co_return refreshed;
}

engine::Task<Result<>> MetagameStoreClient::SelectStoreSpecialDealHero(std::string heroKey) {
    // Held from the choice to the end of the reload, as in ResetOffer. Nothing in the cache
    // changes before the server has accepted the hero.
    const auto loading = Provider().StoreCache().SetIsLoading();
    protos::SelectStoreSpecialDealHeroArgs args;
    args.set_herokey(heroKey);
    auto selecting = RequestTask<routes::SelectStoreSpecialDealHero>(args);
    const Result<protos::DefaultResponse> selected = co_await selecting;
    if (!selected) co_return selected.Error;
    auto refreshing = RefreshStoreContent();
    const Result<> refreshed = co_await refreshing;
    co_return refreshed;
}

void MetagameStoreClient::CustomizeBundle(const std::string& productId, const std::vector<std::int32_t>& selectedSlots,
                                          std::int32_t selectedPrice, SuccessCallback success,
                                          FailureCallback failure) {
    protos::CustomizeBundleArgs args;
    args.set_productid(productId);
    // The order counts: the first entry picks an option of the first slot, the second one of the
    // second, and so on.
    for (const std::int32_t slot : selectedSlots) args.add_selectedslots(slot);
    args.set_selectedprice(selectedPrice);
    Request<routes::StoreCustomizeBundle>(
        args,
        [this, args, success = std::move(success)](const protos::DefaultResponse&) {
            // Only after the server has agreed, and with the same arguments that were sent. If
            // they don't fit the cached deal, the cache stays as it is and the success callback
            // still runs.
            Provider().StoreCache().CustomizeBundle(args);
            if (success) success();
        },
        std::move(failure));
}

RewardsOutput MetagameStoreClient::ExchangeItem(const std::string& exchangeKey, std::int64_t amount,
                                                SuccessCallback success, FailureCallback failure) {
    const bool canExchange = TicketExchange::CanExchange(exchangeKey, amount);
    // The cost is worked out only for an exchange that is possible, because the first test ends
    // the condition otherwise.
    if (!canExchange || !Provider().CurrenciesCache().HasEnoughCurrency(TicketExchange::GetCost(amount))) {
        Fail(failure, "Not enough currency");
        return {};
    }
    protos::ExchangeItemArgs args;
    args.set_exchangekey(exchangeKey);
    args.set_amount(amount);
    // Paid before Collect sends the request, so the tickets are gone from the balance at once.
    Provider().CurrenciesCache().SpendCurrency(TicketExchange::GetCost(amount), "StoreExchangeItem");
    return Collect<routes::StoreExchangeItem>({Reward(Categories::Currency, exchangeKey, amount)},
                                              "ExchangeItemRewards", args, std::move(success), std::move(failure));
}

// Gives and takes ahead of the server, then sends the same arguments that the result was worked
// out from.
RewardsOutput MetagameStoreClient::ConsumeCurrency(const std::string& currencyType,
                                                   const std::vector<StoreConsumeItemOption>& options,
                                                   SuccessCallback success, FailureCallback failure) {
    protos::ConsumeCurrencyArgs args;
    args.set_currencytype(currencyType);
    for (const StoreConsumeItemOption& option : options) {
        auto& chosen = *args.add_datastoreconsumeitemoptions();
        chosen.set_optionkey(option.OptionKey);
        chosen.set_amount(option.Amount);
    }
    // Only calculates, from the store configuration and the amount the player holds; the changes
    // follow below.
    const auto consumed = Provider().StoreCache().OptConsumeCurrency(args);
    // A choice without a result ends with an empty output: no request is sent and neither callback
    // runs.
    if (!consumed) return {};
    RewardsOutput output = Rewards().ApplyRewards(consumed->Rewards, "ConsumeCurrency", true);
    Provider().CurrenciesCache().SpendCurrency(consumed->SpendCurrency, "StoreConsumeCurrency");
    // Takes the output that was applied above along with the request, and the caller gets the same
    // output without waiting for the answer.
    SendCollected<routes::StoreConsumeCurrency>(output, args, std::move(success), std::move(failure));
    return output;
}

}  // namespace metagame
