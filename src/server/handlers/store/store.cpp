#include <google/protobuf/empty.pb.h>

#include "metagame/economy/store/content_rewards.h"
#include "protocol/store/buy_product_args.pb.h"
#include "protocol/store/get_store_content_response.pb.h"
#include "server/handlers/economy/balances.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/store/catalogue.h"
#include "server/route.h"

namespace server {

namespace {

std::vector<metagame::Currency> GetPrice(const protos::Product& product) {
    std::vector<metagame::Currency> price;
    for (const auto& currency : product.price().currencies()) price.emplace_back(currency.name(), currency.amount());
    return price;
}

void CheckCanBeBought(const protos::Product& product, std::int64_t now) {
    // Only a payment service can tell that money was paid, and there is none.
    Check(product.price().sku().empty(), "error_store_unavailable");
    Check(!product.is_supply_limited() || product.supply() > 0, "error_store_product_has_no_supplies");
    const bool isOffered = !product.is_time_limited() || (product.availability_start_time().seconds() <= now &&
                                                          now <= product.availability_end_time().seconds());
    Check(isOffered, "error_store_product_has_expired");
}

}  // namespace

const Serve<routes::GetStoreContent> getStoreContent([](RouteContext& context, const google::protobuf::Empty&) {
    protos::GetStoreContentResponse answer;
    *answer.mutable_store_content() = GetStore(context);
    return answer;
});

// Answers with what the player got, the ids of new heroes and gear included.
const Serve<routes::BuyProduct> buyProduct([](RouteContext& context, const protos::BuyProductArgs& args) {
    protos::Product& product = GetProduct(context, args.product_id());
    CheckCanBeBought(product, context.Now());
    Spend(context, GetPrice(product));
    product.set_supply(product.supply() - 1);
    const ProtoRewards given = GrantRewards(context, metagame::ToRewards(product.content()));
    return metagame::ToContent({given.begin(), given.end()});
});

}  // namespace server
