/*
 * Records which hero type the player has chosen for a summon type. The choice goes to the local
 * cache and to analytics first and then to the server, whose answer becomes the result for the
 * awaiting caller.
 */
#include "metagame/heroes/summon/metagame_player_summon_client.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/summon/metagame_player_summon_cache.h"
#include "protocol/base.pb.h"
#include "protocol/routes/player_summon.h"
#include "protocol/set_player_summon_selected_hero_type.pb.h"

namespace metagame {

// The strings are taken by value, so they live in the coroutine's frame across the wait.
engine::Task<Result<>> MetagamePlayerSummonClient::SetPlayerSummonSelectedHeroType(std::string summonType,
                                                                                   std::string heroType) {
    Provider().PlayerSummonCache().OptSetPlayerSummonSelectedHeroType(summonType, heroType);
    analytics::AnalyticsWrapper::SetPlayerSummonSelectedHeroType(summonType, heroType);
    protos::SetPlayerSummonSelectedHeroTypeArgs args;
    args.set_summontype(summonType);
    args.set_herotype(heroType);
    const Result<protos::DefaultResponse> answer = co_await RequestTask<routes::SetPlayerSummonSelectedHeroType>(args);
    co_return answer;
}

}  // namespace metagame
