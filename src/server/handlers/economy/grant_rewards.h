#pragma once

#include <google/protobuf/repeated_ptr_field.h>

#include <cstdint>
#include <vector>

#include "metagame/economy/rewards/reward.h"
#include "protocol/reward.pb.h"

namespace server {

class RouteContext;

using ProtoRewards = google::protobuf::RepeatedPtrField<protos::Reward>;

// Gives the player rewards, as the game itself does when it shows them at once: currencies up to their limits, heroes
// as far as there is room, levels with what they bring, scores of seasons; the rest waits in the mailbox. Returns them
// as the answer tells them, with the ids of the new heroes and gear:
//     *answer.mutable_rewards() = GrantRewards(context, config.DailyRewards);
ProtoRewards GrantRewards(RouteContext& context, const std::vector<metagame::Reward>& rewards);
// The same for what was collected a while ago: with the currencies of the events that dropped them then.
ProtoRewards GrantRewards(RouteContext& context, const std::vector<metagame::Reward>& rewards,
                          std::int64_t collectedAt);
// The same for what the player has paid for or already holds in a letter. It arrives whole, however late: an event's
// currency also while the event doesn't drop it.
ProtoRewards GrantOwedRewards(RouteContext& context, const std::vector<metagame::Reward>& rewards);

}  // namespace server
