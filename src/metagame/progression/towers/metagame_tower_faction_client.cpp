/*
 * Fetches the faction towers from the server, on request and on every new day, and passes them to
 * the tower cache.
 */
#include "metagame/progression/towers/metagame_tower_faction_client.h"

#include "metagame/framework/metagame_provider.h"
#include "metagame/progression/towers/metagame_faction_tower_cache.h"
#include "protocol/base.pb.h"
#include "protocol/routes/faction_tower.h"

namespace metagame {

void MetagameTowerFactionClient::OnNewDay() {
    // Nobody waits for this answer; what matters is the cache update inside the task.
    RefreshFactionTowers().Forget();
}

engine::Task<Result<protos::RefreshFactionTowersResponse>> MetagameTowerFactionClient::RefreshFactionTowers() {
    auto request = RefreshTask<routes::RefreshFactionTowers>(protos::DefaultArgs());
    Result<protos::RefreshFactionTowersResponse> answer = co_await request;
    // A failed answer leaves the cache as it was, and the caller still gets to see the failure.
    if (answer) Provider().FactionTowerCache().UpdateCache(answer.Data.datafactiontowers());
    co_return answer;
}

}  // namespace metagame
