/*
 * Claims a gift ahead of the server: the cache gives up the rewards, they are applied as
 * optimistic, analytics is told, and then the request goes out together with the output, which the
 * caller also gets at once.
 */
#include "metagame/economy/premium/metagame_purchase_gift_client.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "metagame/economy/premium/metagame_purchase_gift_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "protocol/claim_purchase_gift.pb.h"
#include "protocol/reward.pb.h"
#include "protocol/routes/purchase_gift.h"

namespace metagame {

RewardsOutput MetagamePurchaseGiftClient::ClaimPurchaseGift(const std::string& key, SuccessCallback success,
                                                            FailureCallback failure) {
    protos::ClaimPurchaseGiftArgs args;
    args.set_key(key);
    // Throws for an unknown key; nothing has been applied or sent by then.
    const std::vector<Reward> rewards = Provider().PurchaseGiftCache().OptClaimPurchaseGift(key);
    RewardsOutput output = Rewards().ApplyRewards(rewards, "PurchaseGiftRewards", true);
    analytics::AnalyticsWrapper::ClaimPurchaseGift(key, ToAnalytics(rewards));
    SendCollected<routes::ClaimPurchaseGift>(output, args, std::move(success), std::move(failure));
    return output;
}

}  // namespace metagame
