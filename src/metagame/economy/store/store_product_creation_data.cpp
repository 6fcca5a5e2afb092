#include "metagame/economy/store/store_product_creation_data.h"

#include "metagame/economy/rewards/rewards_output.h"
#include "protocol/data_store.pb.h"

namespace metagame {

StoreProductCreationData::StoreProductCreationData(const protos::DataStoreProductCreation& message)
    : PlayerId(message.playerid()),
      IdempotentKey(message.idempotentkey()),
      Sku(message.price().sku()),
      Rewards(ToRewards(message.rewards())),
      SectionId(message.sectionid()),
      Type(message.type()),
      Metadata(message.metadata()),
      IsSupplyLimited(message.issupplylimited()),
      IsTimeLimited(message.istimelimited()),
      InitialSupply(message.initialsupply()),
      Supply(message.initialsupply()),
      DiscountRatio(message.discountratio()),
      AvailabilityStart(message.availabilitystart().seconds()),
      AvailabilityEnd(message.availabilityend().seconds()) {
    for (const auto& currency : message.price().currencies()) Price.emplace_back(currency.key(), currency.value());
}

}  // namespace metagame
