#pragma once

#include "metagame/framework/constants/onboarding.h"
#include "ui/framework/forward.h"

namespace ui {

// The steps of the tutorial that are due now. What the player has evidently found out alone is marked as learnt on the
// way, in the cache only.
metagame::Onboarding::Step RefreshStep(metagame::MetagameProvider& provider);

}  // namespace ui
