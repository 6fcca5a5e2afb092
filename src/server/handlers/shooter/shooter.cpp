/*
 * Notes which shooter stage the player is playing and pays out star rewards. Both requests work on
 * the same shooter record in the player's state; collecting loads it into a ShooterProgress and
 * stores it again before the rewards are granted.
 */
#include "protocol/routes/shooter.h"

#include "metagame/progression/shooter/shooter_progress.h"
#include "protocol/set_playing_shooter_stage.pb.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

const Serve<routes::SetPlayingShooterStage> setPlayingShooterStage([](RouteContext& context,
                                                                      const protos::SetPlayingShooterStageArgs& args) {
    context.State().mutable_datashooter()->set_playingstageid(args.stageid());
});

const Serve<routes::ShooterCollectStarRewards> collectStarRewards([](RouteContext& context,
                                                                     const protos::DefaultArgs&) {
    metagame::ShooterProgress progress(context.State().datashooter());
    // This changes progress and not the player's state, so the result has to be written back, or
    // the collection would be forgotten.
    const auto rewards = progress.CollectStarRewards(Config<metagame::MetagameShooterConfig>(context));
    *context.State().mutable_datashooter() = progress.ToProto();
    protos::RewardsResponse answer;
    *answer.mutable_rewards() = GrantRewards(context, rewards);
    return answer;
});

}  // namespace server
