#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(PortraitCollectProgression, "metagame.portraitHandler.collectProgression", PortraitCollectProgressionArgs, RewardsResponse)
HC_REQUEST(MarkPortraitSeen, "metagame.portraitHandler.markPortraitSeen", PortraitSeenArgs, DefaultResponse)
HC_REQUEST(PortraitMarkStorySeen, "metagame.portraitHandler.markStorySeen", PortraitStorySeenArgs, RewardsResponse)
