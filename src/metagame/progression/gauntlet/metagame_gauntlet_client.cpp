#include "metagame/progression/gauntlet/metagame_gauntlet_client.h"

#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_cache.h"
#include "protocol/base.pb.h"
#include "protocol/routes/gauntlet.h"

namespace metagame {

void MetagameGauntletClient::OnLoggedIn() {
    if (Provider().FeatureFlagCache().IsGauntletEnabled()) RefreshGauntlet().Forget();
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
