/*
 * Derives from the campaign how far the player is, and from that which features are open.
 */
#include "server/handlers/player/progress.h"

#include "server/route.h"
#include "server/typed_config.h"

namespace server {

std::int32_t GetReachedStageId(RouteContext& context) {
    return context.Player().campaignstageid() - (context.Player().pendingchapter() ? 1 : 0);
}

bool IsFeatureOpen(RouteContext& context, metagame::FeatureFlag feature) {
    const std::int32_t stage = Config<metagame::MetagameFeatureFlagConfig>(context).GetEnabledStageId(feature);
    // The stage itself must be behind the player: a feature of stage 9 opens at 10. A negative
    // stage keeps it closed.
    return stage >= 0 && stage < GetReachedStageId(context);
}

}  // namespace server
