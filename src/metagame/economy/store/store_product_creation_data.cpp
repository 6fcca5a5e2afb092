/*
 * Fills a product from the server's description of one that is yet to be made, so that code
 * written for catalogue products can show and price it. Id is left unset.
 */
#include "metagame/economy/store/store_product_creation_data.h"

#include "base/ordered_map.h"
#include "metagame/economy/rewards/rewards_output.h"
#include "metagame/economy/store/content_rewards.h"
#include "protocol/data_store.pb.h"

namespace metagame {

StoreProductCreationData::StoreProductCreationData(const protos::DataStoreProductCreation& message)
    : PlayerId(message.playerid()), IdempotentKey(message.idempotentkey()), Rewards(ToRewards(message.rewards())) {
    // From here on the members belong to the base class, which the initializer list can't set one
    // by one.
    SectionId = message.sectionid();
    Type = message.type();
    Price.SKU = message.price().sku();
    // A currency that comes twice keeps its first place and its last amount.
    base::OrderedMap<std::string, std::int64_t> amounts;
    // Gold 5, gems 2, gold 7 becomes gold 7, gems 2.
    for (const auto& currency : message.price().currencies()) amounts[currency.key()] = currency.value();
    for (const auto& [type, amount] : amounts) Price.Currencies.push_back({type, amount});
    // Rewards is filled by now, so Content describes the same rewards in the catalogue's form.
    for (const Reward& reward : Rewards) Content.Items.push_back(ToContentItem(reward));
    Metadata = message.metadata();
    IsSupplyLimited = message.issupplylimited();
    IsTimeLimited = message.istimelimited();
    InitialSupply = Supply = message.initialsupply();
    DiscountRatio = message.discountratio();
    // Whole seconds only; a time that isn't set reads as 0.
    AvailabilityStart = message.availabilitystart().seconds();
    AvailabilityEnd = message.availabilityend().seconds();
}

}  // namespace metagame
