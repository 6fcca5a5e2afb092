/*
 * Redeems a code with the server and applies the rewards only once the answer is there, since the
 * client can't know them beforehand. A refusal is reported to analytics for the reasons known here
 * and returned as the error.
 */
#include "metagame/economy/redemption_codes/metagame_redemption_code_client.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "protocol/claim_redemption_code.pb.h"
#include "protocol/reward.pb.h"
#include "protocol/routes/redemption_code.h"

namespace metagame {

using analytics::AnalyticsWrapper;

// The code comes by value because the coroutine still reads it after the wait.
engine::Task<Result<RewardsOutput>> MetagameRedemptionCodeClient::ClaimRedemptionCode(std::string code) {
    protos::ClaimRedemptionCodeArgs args;
    args.set_key(code);
    auto request = TryTask<routes::ClaimRedemptionCode>(args);
    const Result<protos::RewardsResponse> answer = co_await request;
    if (!answer) {
        const std::string& reason = answer.Error.Message;
        if (reason == "error_redemption_code_not_exists") AnalyticsWrapper::RedemptionCodeNotExists(code);
        if (reason == "error_redemption_code_has_expired") AnalyticsWrapper::RedemptionCodeHasExpired(code);
        if (reason == "error_redemption_code_already_claimed") AnalyticsWrapper::RedemptionCodeAlreadyClaimed(code);
        co_return answer.Error;
    }
    const std::vector<Reward> rewards = ToRewards(answer.Data.rewards());
    // Not optimistic: the rewards are the server's own, so they aren't split and heroes keep the
    // ids given.
    RewardsOutput output = Rewards().ApplyRewards(rewards, "ClaimRedemptionCode", false);
    AnalyticsWrapper::RedemptionCodeClaimed(code, ToAnalytics(rewards));
    co_return output;
}

}  // namespace metagame
