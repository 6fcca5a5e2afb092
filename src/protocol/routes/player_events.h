#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(CollectPlayerEventRewards, "metagame.playerEventsHandler.collectPlayerEventRewards", CollectPlayerEventRewardsArgs, RewardsResponse)
HC_REQUEST(GetAndCreateEvents, "metagame.playerEventsHandler.getAndCreateEvents", DefaultArgs, GetAndCreateEventsResponse)
HC_STATE(GetAndCreateEvents)
HC_PUSH(RefreshEvents, "metagame.playerEventsHandler.refreshEvents", DefaultPush)
