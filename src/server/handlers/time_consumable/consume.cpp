/*
 * Turns time consumables into rewards. Both routes pass each type and amount through Consume,
 * which spends the items and works out their worth at the player's campaign stage, and then hand
 * the result to GrantRewards. With several types everything is spent first and granted once, as a
 * sum.
 */
#include <utility>

#include "metagame/economy/rewards/reward_helper.h"
#include "metagame/economy/time_consumables/metagame_time_consumable_config.h"
#include "protocol/consume_multiple_time_consumable_items.pb.h"
#include "protocol/consume_time_consumable_item.pb.h"
#include "protocol/routes/time_consumable.h"
#include "server/handlers/economy/balances.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

namespace {

std::vector<metagame::Reward> Consume(RouteContext& context, const std::string& type, std::int64_t amount) {
    const auto* item = Config<metagame::MetagameTimeConsumableConfig>(context).GetTimeConsumableConfig(type);
    // Checked before Spend, as a negative amount would turn spending into earning, and before item
    // is used, which is null for an unknown type.
    Require(item && amount > 0, "Not a time consumable: " + type);
    Spend(context, {type, amount});
    return item->GetRewards(amount, Config<metagame::MetagameStagesConfig>(context).GetStageConfig(
                                        battle::MatchType::Campaign, context.Player().campaignstageid()));
}

}  // namespace

const Serve<routes::ConsumeTimeConsumableItem> consumeTimeConsumableItem(
    [](RouteContext& context, const protos::ConsumeTimeConsumableItemArgs& args) {
        protos::RewardsResponse answer;
        *answer.mutable_rewards() = GrantRewards(context, Consume(context, args.itemtype(), args.itemamount()));
        return answer;
    });

const Serve<routes::ConsumeMultipleTimeConsumableItems> consumeMultipleTimeConsumableItems(
    [](RouteContext& context, const protos::ConsumeMultipleTimeConsumableItemsArgs& args) {
        // The loop reads both lists by one index, so lists of different length are refused before
        // anything is spent.
        Require(args.itemtypes_size() == args.itemamounts_size(), "An amount for each type");
        std::vector<metagame::Reward> rewards;
        for (int i = 0; i < args.itemtypes_size(); ++i) {
            // If the second of three types is refused, the first has been spent already; the
            // exception makes Reception::Answer revert that too.
            for (auto& reward : Consume(context, args.itemtypes(i), args.itemamounts(i)))
                rewards.push_back(std::move(reward));
        }
        protos::RewardsResponse answer;
        *answer.mutable_rewards() = GrantRewards(context, metagame::RewardHelper::SumRewards(rewards));
        return answer;
    });

}  // namespace server
