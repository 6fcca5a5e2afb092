#include <algorithm>

#include "metagame/economy/store/consume_currency.h"
#include "metagame/economy/store/content_rewards.h"
#include "metagame/economy/store/metagame_store_config.h"
#include "metagame/economy/store/product_metadata.h"
#include "metagame/economy/store/ticket_exchange.h"
#include "protocol/consume_currency.pb.h"
#include "protocol/customize_bundle.pb.h"
#include "protocol/exchange_item.pb.h"
#include "server/handlers/economy/balances.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/store/catalogue.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

const Serve<routes::StoreExchangeItem> exchangeItem([](RouteContext& context, const protos::ExchangeItemArgs& args) {
    Require(metagame::TicketExchange::CanExchange(args.exchangekey(), args.amount()), "Nothing to exchange for");
    Spend(context, metagame::TicketExchange::GetCost(args.amount()));
    protos::RewardsResponse answer;
    *answer.mutable_rewards() = GrantRewards(context, {{"currency", args.exchangekey(), args.amount()}});
    return answer;
});

const Serve<routes::StoreConsumeCurrency> consumeCurrency([](RouteContext& context,
                                                             const protos::ConsumeCurrencyArgs& args) {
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
    protos::Product& product = GetProduct(context, args.productid());
    const auto deal = metagame::ReadMetadata<metagame::ContextualDealMetadata>(product.metadata());
    Require(args.selectedprice() >= 0 && args.selectedprice() < std::max<std::int64_t>(1, std::ssize(deal.FlexPrice)),
            "A price that doesn't exist");
    const auto price = static_cast<std::size_t>(args.selectedprice());
    const auto& slots = deal.GetSlots(price);
    Require(!slots.empty() && args.selectedslots_size() == std::ssize(slots), "A choice for each slot");

    std::vector<metagame::Reward> chosen;
    for (std::size_t slot = 0; slot < slots.size(); ++slot) {
        const std::int32_t index = args.selectedslots(static_cast<int>(slot));
        Require(index >= 0 && index < std::ssize(slots[slot]), "A choice that doesn't exist");
        chosen.push_back(slots[slot][static_cast<std::size_t>(index)]);
    }
    *product.mutable_content() = metagame::ToContent(chosen).ToProto();
    if (price >= deal.FlexPrice.size()) return;
    protos::Price& asked = *product.mutable_price();
    asked.Clear();
    asked.set_sku(deal.FlexPrice[price].SKU);
    for (const metagame::Currency& currency : deal.FlexPrice[price].Currencies) {
        auto& entry = *asked.add_currencies();
        entry.set_name(currency.Type());
        entry.set_amount(currency.Amount());
    }
});

}  // namespace server
