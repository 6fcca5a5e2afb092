/*
 * Collects the due prizes of an owned offer: the premium cache marks them as collected and returns
 * them, and Collect() gets them with their origin and the server request.
 */
#include "metagame/economy/premium/metagame_premium_client.h"

#include "metagame/economy/premium/metagame_premium_cache.h"
#include "metagame/economy/premium/premium_kinds.h"
#include "metagame/framework/metagame_provider.h"
#include "protocol/collect_premium_rewards.pb.h"
#include "protocol/reward.pb.h"
#include "protocol/routes/premium.h"

namespace metagame {

RewardsOutput MetagamePremiumClient::CollectRewards(const std::string& kind, SuccessCallback success,
                                                    FailureCallback failure) {
    // Comes first because it throws for a kind without an origin, before the cache has moved any
    // progress.
    const std::string origin = PremiumKinds::GetRewardOriginForKind(kind);
    protos::CollectPremiumRewards args;
    args.set_kind(kind);
    return Collect<routes::PremiumCollectRewards>(Provider().PremiumCache().OptCollectRewards(kind), origin, args,
                                                  std::move(success), std::move(failure));
}

}  // namespace metagame
