/*
 * Passes faction choices to the server and keeps the caches in step. Selecting and unlocking
 * change the caches at once and then send the request, while GetFactionSummon waits for the answer
 * and overwrites the cached state with it.
 */
#include "metagame/heroes/summon/metagame_faction_summon_client.h"

#include <utility>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/summon/metagame_faction_summon_cache.h"
#include "metagame/heroes/summon/metagame_faction_summon_config.h"
#include "protocol/base.pb.h"
#include "protocol/get_faction_summon.pb.h"
#include "protocol/routes/faction_summon.h"
#include "protocol/select_faction_summon.pb.h"
#include "protocol/unlock_faction_summon.pb.h"

namespace metagame {

void MetagameFactionSummonClient::GetFactionSummon(SuccessCallback success, FailureCallback failure) {
    // The lambda keeps this, so the client has to outlive the request.
    Refresh<routes::GetFactionSummon>(
        protos::DefaultArgs(),
        [this, success = std::move(success)](const protos::GetFactionSummonResponse& answer) {
            // Comes before the callback, so that the caller already finds the new data in the
            // cache.
            Provider().FactionSummonCache().UpdateCache(answer.datafactionsummon());
            if (success) success();
        },
        std::move(failure));
}

void MetagameFactionSummonClient::SelectFaction(const std::string& faction, SuccessCallback success,
                                                FailureCallback failure) {
    Provider().FactionSummonCache().OptSelectFaction(faction);
    protos::SelectFactionSummonArgs args;
    args.set_faction(faction);
    Request<routes::SelectFactionSummon>(args, std::move(success), std::move(failure));
}

void MetagameFactionSummonClient::UnlockFaction(const std::string& faction, SuccessCallback success,
                                                FailureCallback failure) {
    // Also makes the faction the selected one in the cache.
    Provider().FactionSummonCache().OptUnlockFaction(faction);
    // One price holds for every faction; the request below names the faction alone, not the
    // amount.
    Provider().CurrenciesCache().SpendCurrency(Provider().ConfigCache().FactionSummonConfig().Cost,
                                               "FactionSummonUnlockFaction");
    protos::UnlockFactionSummonArgs args;
    args.set_faction(faction);
    Request<routes::UnlockFactionSummon>(args, std::move(success), std::move(failure));
}

}  // namespace metagame
