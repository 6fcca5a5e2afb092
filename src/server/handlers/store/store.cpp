/*
 * Answers the store's routes from two documents of the player: the store, reached through GetStore
 * and GetProduct, and the pending orders. The reading routes only copy these into their answers. A
 * purchase takes one of the product, spends its in-game price, reports quest steps and grants the
 * content, in that order. When one of these steps throws, Reception::Answer reverts the documents,
 * so the steps before it leave no trace.
 */
#include "protocol/routes/store.h"

#include <google/protobuf/empty.pb.h>

#include "metagame/economy/store/content_rewards.h"
#include "metagame/economy/store/store_product.h"
#include "protocol/store/buy_product_args.pb.h"
#include "protocol/store/get_pending_orders_response.pb.h"
#include "protocol/store/get_store_content_and_base_skus_response.pb.h"
#include "protocol/store/get_store_content_response.pb.h"
#include "server/handlers/economy/balances.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/quests/quest_steps.h"
#include "server/handlers/store/player_store.h"
#include "server/route.h"

namespace server {

namespace {

// Holds in-game currencies only; the sku is checked apart from it. A product that lists no
// currencies gives an empty price.
std::vector<metagame::Currency> GetPrice(const protos::Product& product) {
    std::vector<metagame::Currency> price;
    for (const auto& currency : product.price().currencies()) price.emplace_back(currency.name(), currency.amount());
    return price;
}

}  // namespace

const Serve<routes::GetStoreContent> getStoreContent([](RouteContext& context, const google::protobuf::Empty&) {
    protos::GetStoreContentResponse answer;
    *answer.mutable_store_content() = GetStore(context);
    *answer.mutable_pending_orders() = context.Own<protos::GetPendingOrdersResponse>().pending_orders();
    return answer;
});

const Serve<routes::GetStoreContentAndBaseSKUs> getStoreContentAndBaseSKUs([](RouteContext& context,
                                                                              const google::protobuf::Empty&) {
    protos::GetStoreContentAndBaseSKUsResponse answer;
    *answer.mutable_store_content() = GetStore(context);
    *answer.mutable_pending_orders() = context.Own<protos::GetPendingOrdersResponse>().pending_orders();
    *answer.mutable_base_product_skus() = GetStore(context).product_skus();
    return answer;
});

const Serve<routes::GetPendingOrders> getPendingOrders([](RouteContext& context, const google::protobuf::Empty&) {
    return context.Own<protos::GetPendingOrdersResponse>();
});

// Answers with what the player got, the ids of new heroes and gear included.
const Serve<routes::BuyProduct> buyProduct([](RouteContext& context, const protos::BuyProductArgs& args) {
    // This refers into the player's store and is still read when the content is granted, so no
    // step in between may remove or replace the product.
    protos::Product& product = GetProduct(context, args.product_id());
    // What costs money comes by an order.
    Check(product.price().sku().empty(), "error_store_unavailable");
    TakeOneOf(context, product);
    Spend(context, GetPrice(product));
    for (const std::string_view step : metagame::GetQuestSteps(product.section_id())) NotifyQuestStep(context, step);
    const ProtoRewards given =
        GrantOwedRewards(context, metagame::GetRewards(modules::content::Content::FromProto(product.content())));
    // Built from the rewards that were granted and not from the product's own content, as the two
    // can differ.
    return metagame::ToContent({given.begin(), given.end()}).ToProto();
});

}  // namespace server
