/*
 * Pays out a purchase gift once: the gift has to be in the player's state for what it is and in
 * the config for its rewards, and its canclaim flag decides whether anything is granted.
 */
#include <algorithm>

#include "metagame/economy/premium/metagame_purchase_gifts_config.h"
#include "protocol/claim_purchase_gift.pb.h"
#include "protocol/routes/purchase_gift.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

const Serve<routes::ClaimPurchaseGift> claimPurchaseGift([](RouteContext& context,
                                                            const protos::ClaimPurchaseGiftArgs& args) {
    auto& gifts = *context.State().mutable_datapurchasegifts();
    const auto gift = std::ranges::find(gifts, args.key(), &protos::DataPurchaseGift::key);
    const auto* config = Config<metagame::MetagamePurchaseGiftsConfig>(context).PurchaseGifts.Find(args.key());
    Require(gift != gifts.end() && config, "No gift " + args.key());
    protos::RewardsResponse answer;
    // A gift that can't be claimed gives an empty answer and no error, so a repeated request does
    // no harm and pays nothing.
    if (!gift->canclaim()) return answer;
    gift->set_canclaim(false);
    gift->set_unixclaimedat(context.Now());
    *answer.mutable_rewards() = GrantRewards(context, config->Rewards);
    return answer;
});

}  // namespace server
