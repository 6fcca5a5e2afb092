/*
 * Handles three dealings with the store: exchanging tickets for a currency, opening a currency for
 * the rewards in it, and fitting a product to the player's choices. The rules and prices come from
 * the metagame classes. The handlers check that the request is possible, then change balances,
 * rewards or the product.
 */
#include "metagame/economy/store/consume_currency.h"
#include "metagame/economy/store/content_rewards.h"
#include "metagame/economy/store/custom_bundle.h"
#include "metagame/economy/store/metagame_store_config.h"
#include "metagame/economy/store/ticket_exchange.h"
#include "protocol/consume_currency.pb.h"
#include "protocol/customize_bundle.pb.h"
#include "protocol/exchange_item.pb.h"
#include "protocol/routes/custom_store.h"
#include "server/handlers/economy/balances.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/store/player_store.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

const Serve<routes::StoreExchangeItem> exchangeItem([](RouteContext& context, const protos::ExchangeItemArgs& args) {
    // The amount comes from the request, so it is checked before a cost is worked out from it.
    Require(metagame::TicketExchange::CanExchange(args.exchangekey(), args.amount()), "Nothing to exchange for");
    // Paid before the reward is granted, so a refused payment gives nothing.
    Spend(context, metagame::TicketExchange::GetCost(args.amount()));
    protos::RewardsResponse answer;
    *answer.mutable_rewards() =
        GrantRewards(context, {{metagame::Categories::Currency, args.exchangekey(), args.amount()}});
    return answer;
});

const Serve<routes::StoreConsumeCurrency> consumeCurrency([](RouteContext& context,
                                                             const protos::ConsumeCurrencyArgs& args) {
    // Rewards and cost are settled together from the balance before either changes, so a reward in
    // the same currency doesn't alter the cost.
    const auto consumed = metagame::ConsumedCurrency::Get(args, Config<metagame::MetagameStoreConfig>(context),
                                                          GetBalance(context, args.currencytype()));
    Require(consumed.has_value(), "A currency that can't be opened so");
    protos::RewardsResponse answer;
    *answer.mutable_rewards() = GrantRewards(context, consumed->Rewards);
    Spend(context, consumed->SpendCurrency);
    return answer;
});

// From now on the product holds what the player has chosen, for the chosen price.
const Serve<routes::StoreCustomizeBundle> customizeBundle([](RouteContext& context,
                                                             const protos::CustomizeBundleArgs& args) {
    // A reference to the product itself, so the changes below need no saving step. What may be
    // chosen stands in the product's metadata; the request only picks from it.
    protos::Product& product = GetProduct(context, args.productid());
    const auto bundle =
        metagame::CustomBundle::Get(metagame::ReadMetadata<metagame::ContextualDealMetadata>(product.metadata()), args);
    Require(bundle.has_value(), "A choice that doesn't exist");
    *product.mutable_content() = metagame::ToContent(bundle->Rewards).ToProto();
    // A choice without a price of its own leaves the product's present price, which may come from
    // an earlier choice.
    if (bundle->Price) *product.mutable_price() = bundle->Price->ToProto();
});

}  // namespace server
