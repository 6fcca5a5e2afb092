/*
 * Carries the requests about monthly cards to the server. A refresh waits for the answer and then
 * replaces the cached cards, while a collection is applied to the cache first and sent afterwards
 * with the rewards already worked out.
 */
#include "metagame/economy/monthly_cards/metagame_monthly_card_client.h"

#include <utility>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/monthly_cards/metagame_monthly_card_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "protocol/base.pb.h"
#include "protocol/collect_monthly_card_daily_rewards.pb.h"
#include "protocol/get_monthly_cards.pb.h"
#include "protocol/routes/monthly_card.h"

namespace metagame {

engine::Task<> MetagameMonthlyCardClient::RefreshMonthlyCards(SuccessCallback success, FailureCallback failure) {
    // Captured by both callbacks, so that whichever of them runs ends the task.
    const engine::CompletionSource<> end;
    Refresh<routes::GetMonthlyCards>(
        protos::DefaultArgs(),
        [this, end, success = std::move(success)](const protos::GetMonthlyCardsResponse& answer) {
            // Comes before the success callback, which can then already read the new cards.
            Provider().MonthlyCardCache().UpdateCache(answer.datamonthlycards());
            if (success) success();
            end.SetValue();
        },
        [end, failure = std::move(failure)](const std::string& code) {
            Fail(failure, code);
            end.SetValue();
        });
    return end.Task();
}

RewardsOutput MetagameMonthlyCardClient::CollectDailyRewards(const std::string& cardKey, SuccessCallback success,
                                                             FailureCallback failure) {
    protos::CollectMonthlyCardDailyRewardsArgs args;
    args.set_monthlycardkey(cardKey);
    // Set before the cache is asked, because OptCollectDailyRewards counts the days up to this
    // time.
    args.set_unixclientnow(Provider().SafeClock().Now());
    std::vector<Reward> rewards = Provider().MonthlyCardCache().OptCollectDailyRewards(args);
    // Must be tested before the rewards are moved into the request.
    if (rewards.empty()) return {};
    return Collect<routes::CollectMonthlyCardDailyRewards>(std::move(rewards), "CollectMonthlyCardDailyRewards", args,
                                                           std::move(success), std::move(failure));
}

}  // namespace metagame
