#include "metagame/progression/gauntlet/metagame_gauntlet_client.h"

#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_cache.h"
#include "metagame/progression/match/metagame_match_client.h"
#include "protocol/base.pb.h"
#include "protocol/routes/gauntlet.h"

namespace metagame {

void MetagameGauntletClient::OnLoggedIn() {
    // A run whose time is over ends when it is asked for, and with it would end the battle that is being fought in it.
    const bool isFighting =
        Provider().GauntletCache().HasGauntlet() && Provider().MatchClient().IsInBattle(battle::MatchType::Gauntlet);
    if (Provider().FeatureFlagCache().IsGauntletEnabled() && !isFighting) RefreshGauntlet().Forget();
}

engine::Task<Result<protos::RefreshGauntletResponse>> MetagameGauntletClient::RefreshGauntlet() {
    auto request = RefreshTask<routes::RefreshGauntlet>(protos::DefaultArgs());
    Result<protos::RefreshGauntletResponse> answer = co_await request;
    if (answer) {
        Provider().GauntletCache().UpdateCache(answer.Data.has_datagauntlet() ? &answer.Data.datagauntlet() : nullptr);
    }
    co_return answer;
}

}  // namespace metagame
