#include <google/protobuf/empty.pb.h>

#include "metagame/economy/store/content_rewards.h"
#include "metagame/economy/store/product_metadata.h"
#include "metagame/economy/store/store_product.h"
#include "metagame/economy/vip/metagame_vip_config.h"
#include "protocol/store/buy_product_args.pb.h"
#include "protocol/store/get_pending_orders_response.pb.h"
#include "protocol/store/get_store_content_and_base_skus_response.pb.h"
#include "protocol/store/get_store_content_response.pb.h"
#include "server/handlers/economy/balances.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/quests/quest_steps.h"
#include "server/handlers/store/player_store.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

namespace {

std::vector<metagame::Currency> GetPrice(const protos::Product& product) {
    std::vector<metagame::Currency> price;
    for (const auto& currency : product.price().currencies()) price.emplace_back(currency.name(), currency.amount());
    return price;
}

void CheckCanBeBought(RouteContext& context, const protos::Product& product) {
    const std::int64_t now = context.Now();
    // Only a payment service can tell that money was paid, and there is none.
    Check(product.price().sku().empty(), "error_store_unavailable");
    Check(!product.is_supply_limited() || product.supply() > 0, "error_store_product_has_no_supplies");
    const bool isOffered = !product.is_time_limited() || (product.availability_start_time().seconds() <= now &&
                                                          now <= product.availability_end_time().seconds());
    Check(isOffered, "error_store_product_has_expired");
    const auto vip = metagame::ReadMetadata<metagame::VipOfferMetadata>(product.metadata());
    const auto& levels = Config<metagame::MetagameVIPConfig>(context);
    Require(levels.GetVIPLevel(context.Player().vipexp()) >= vip.VipLevel, "A product for higher VIP levels");
}

}  // namespace

const Serve<routes::GetStoreContent> getStoreContent([](RouteContext& context, const google::protobuf::Empty&) {
    protos::GetStoreContentResponse answer;
    *answer.mutable_store_content() = GetStore(context);
    return answer;
});

const Serve<routes::GetStoreContentAndBaseSKUs> getStoreContentAndBaseSKUs([](RouteContext& context,
                                                                              const google::protobuf::Empty&) {
    protos::GetStoreContentAndBaseSKUsResponse answer;
    *answer.mutable_store_content() = GetStore(context);
    *answer.mutable_base_product_skus() = GetStore(context).product_skus();
    return answer;
});

// Purchases are delivered at once.
const Serve<routes::GetPendingOrders> getPendingOrders([](RouteContext&, const google::protobuf::Empty&) {});

// Answers with what the player got, the ids of new heroes and gear included.
const Serve<routes::BuyProduct> buyProduct([](RouteContext& context, const protos::BuyProductArgs& args) {
    protos::Product& product = GetProduct(context, args.product_id());
    CheckCanBeBought(context, product);
    Spend(context, GetPrice(product));
    product.set_supply(product.supply() - 1);
    for (const std::string_view step : metagame::GetQuestSteps(product.section_id())) NotifyQuestStep(context, step);
    const ProtoRewards given =
        GrantRewards(context, metagame::GetRewards(modules::content::Content::FromProto(product.content())));
    return metagame::ToContent({given.begin(), given.end()}).ToProto();
});

}  // namespace server
