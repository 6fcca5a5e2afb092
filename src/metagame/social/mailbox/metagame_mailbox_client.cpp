/*
 * Fetches and claims mail, with the mailbox cache holding the state. A push only marks the cache
 * as outdated, and GetAllValid() brings the letters. Both ways of claiming meet in Claim(), which
 * lets the cache choose and mark the letters before the server is asked.
 */
#include "metagame/social/mailbox/metagame_mailbox_client.h"

#include <utility>

#include "foundation/time/safe_clock.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/empty_id.h"
#include "protocol/base.pb.h"
#include "protocol/mailbox_claim_rewards.pb.h"
#include "protocol/mailbox_get_all_valid.pb.h"
#include "protocol/routes/mailbox.h"

namespace metagame {

void MetagameMailboxClient::SubscribeToRoutes() {
    Subscribe<routes::NewMailboxMessages>(
        [this](const protos::DefaultPush&) { Provider().MailboxCache().MarkPendingUpdate(); });
}

void MetagameMailboxClient::GetAllValid(Callback<const std::vector<MailboxEntryPtr>&> success,
                                        FailureCallback failure) {
    Refresh<routes::MailboxGetAllValid>(
        protos::DefaultArgs(),
        [this, success = std::move(success)](const protos::MailboxGetAllValidResponse& answer) {
            // The cache is updated first, so the callback gets the new letters already filtered
            // and sorted.
            Provider().MailboxCache().UpdateCache(answer.datamailbox());
            if (success) success(Provider().MailboxCache().GetValidEntries());
        },
        std::move(failure));
}

RewardsOutput MetagameMailboxClient::ClaimAll(SuccessCallback success, FailureCallback failure) {
    const std::int64_t now = Provider().SafeClock().Now();
    std::vector<std::string> ids;
    for (const MailboxEntryPtr& entry : Provider().MailboxCache().Entries()) {
        // Letters made on the device may be gathered here too; OptClaim() leaves them out.
        if (!entry->IsClaimed() && !entry->IsExpired(now)) ids.push_back(entry->Id);
    }
    return Claim(ids, std::move(success), std::move(failure));
}

RewardsOutput MetagameMailboxClient::ClaimEntry(const std::string& id, SuccessCallback success,
                                                FailureCallback failure) {
    return Claim({id}, std::move(success), std::move(failure));
}

RewardsOutput MetagameMailboxClient::Claim(const std::vector<std::string>& ids, SuccessCallback success,
                                           FailureCallback failure) {
    MetagameMailboxCache::Claimed claimed = Provider().MailboxCache().OptClaim(ids, Provider().SafeClock().Now());
    // Each claimed letter has at least one reward, so no rewards means that nothing was marked. No
    // request is sent then and neither callback runs; the caller only sees the empty output.
    if (claimed.Rewards.empty()) return {};
    protos::MailboxClaimRewardsArgs args;
    // Sends the ids that the cache has marked, not those asked for, so that letters it passed over
    // stay unclaimed on the server too.
    for (const std::string& id : claimed.Ids) args.add_ids(id);
    return Collect<routes::MailboxClaimRewards>(std::move(claimed.Rewards), "MailboxClaim", args, std::move(success),
                                                std::move(failure), /*applyAvailabilityChecker=*/false);
}

}  // namespace metagame
