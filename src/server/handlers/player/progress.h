#pragma once

#include <cstdint>

#include "metagame/framework/config/metagame_feature_flag_config.h"

namespace server {

class RouteContext;

// The campaign stage by which features open for the player: one still counts as not reached while its chapter waits to
// be entered.
std::int32_t GetReachedStageId(RouteContext& context);
bool IsFeatureOpen(RouteContext& context, metagame::FeatureFlag feature);

}  // namespace server
