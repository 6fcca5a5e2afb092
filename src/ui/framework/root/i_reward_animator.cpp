/*
 * Turns the server's reward output into listed items and passes them to the overloads that take
 * items. Implementations therefore need to handle only items, whichever form a caller has.
 */
#include "ui/framework/root/i_reward_animator.h"

#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/economy/rewards/rewards_output.h"

namespace ui {

metagame::ListedItems ToItems(metagame::MetagameProvider& provider, const metagame::RewardsOutput& rewards,
                              bool applyAvailabilityChecker) {
    // Only what was delivered is converted; the other parts of the output are left out.
    return metagame::RewardEnricher(provider).ToItems(rewards.Delivered,
                                                      {.ApplyAvailabilityChecker = applyAvailabilityChecker});
}

Task<> IRewardAnimator::ShowPopup(const metagame::RewardsOutput& rewards, std::string message,
                                  bool applyAvailabilityChecker, CancellationToken token) {
    return ShowPopup(ToItems(provider_, rewards, applyAvailabilityChecker), std::move(message), std::move(token));
}

void IRewardAnimator::Play(const metagame::RewardsOutput& rewards, bool showPopup, bool applyAvailabilityChecker,
                           metagame::Callback<> onFinish) {
    // Picks the virtual overload by its first argument, so this doesn't call itself.
    Play(ToItems(provider_, rewards, applyAvailabilityChecker), showPopup, std::move(onFinish));
}

}  // namespace ui
