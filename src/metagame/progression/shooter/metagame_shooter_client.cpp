/*
 * Sends the shooter's requests and changes the cache ahead of them. A stage to be played is
 * written first and set back to 0 if the request fails; 0 makes AdvanceStage fall back to the
 * stage the player has reached.
 */
#include "metagame/progression/shooter/metagame_shooter_client.h"

#include "metagame/framework/metagame_provider.h"
#include "metagame/progression/shooter/metagame_shooter_cache.h"
#include "protocol/base.pb.h"
#include "protocol/reward.pb.h"
#include "protocol/routes/shooter.h"
#include "protocol/set_playing_shooter_stage.pb.h"

namespace metagame {

engine::Task<Result<>> MetagameShooterClient::SetPlayingShooterStage(std::int32_t stageId) {
    protos::SetPlayingShooterStageArgs args;
    args.set_stageid(stageId);
    Provider().ShooterCache().OptSetPlayingShooterStage(stageId);
    auto request = TryTask<routes::SetPlayingShooterStage>(args);
    const Result<protos::DefaultResponse> answer = co_await request;
    // Otherwise the next win would be credited to this stage.
    if (!answer) Provider().ShooterCache().OptSetPlayingShooterStage(0);
    co_return answer;
}

RewardsOutput MetagameShooterClient::CollectStarRewards(SuccessCallback success, FailureCallback failure) {
    // The cache marks the steps as collected while the arguments are evaluated, before Collect
    // runs, so a second call finds nothing new until more stars come.
    return Collect<routes::ShooterCollectStarRewards>(Provider().ShooterCache().OptCollectStarRewards(),
                                                      "CollectShooterStarRewards", protos::DefaultArgs(),
                                                      std::move(success), std::move(failure));
}

}  // namespace metagame
