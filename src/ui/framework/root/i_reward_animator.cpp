#include "ui/framework/root/i_reward_animator.h"

#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/economy/rewards/rewards_output.h"

namespace ui {

std::pair<metagame::ListedItems, metagame::ListedItems> ToItems(metagame::MetagameProvider& provider,
                                                                const metagame::RewardsOutput& rewards,
                                                                bool applyAvailabilityChecker) {
    const metagame::RewardEnricher enricher(provider);
    const metagame::RewardEnricher::Options options{.ApplyAvailabilityChecker = applyAvailabilityChecker};
    return {enricher.ToItems(rewards.Delivered, options), enricher.ToItems(rewards.Mailed, options)};
}

Task<> IRewardAnimator::ShowPopup(metagame::ListedItems items, std::string message, CancellationToken token) {
    return ShowPopup(std::move(items), {}, std::move(message), std::move(token));
}

Task<> IRewardAnimator::ShowPopup(const metagame::RewardsOutput& rewards, std::string message,
                                  bool applyAvailabilityChecker, CancellationToken token) {
    auto [delivered, mailed] = ToItems(provider_, rewards, applyAvailabilityChecker);
    return ShowPopup(std::move(delivered), std::move(mailed), std::move(message), std::move(token));
}

void IRewardAnimator::Play(metagame::ListedItems items, bool showPopup, metagame::Callback<> onFinish) {
    Play(std::move(items), {}, showPopup, std::move(onFinish));
}

void IRewardAnimator::Play(const metagame::RewardsOutput& rewards, bool showPopup, bool applyAvailabilityChecker,
                           metagame::Callback<> onFinish) {
    auto [delivered, mailed] = ToItems(provider_, rewards, applyAvailabilityChecker);
    Play(std::move(delivered), std::move(mailed), showPopup, std::move(onFinish));
}

}  // namespace ui
