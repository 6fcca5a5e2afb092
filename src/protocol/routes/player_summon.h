#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(SetPlayerSummonSelectedHeroType, "metagame.playerSummonHandler.setPlayerSummonSelectedHeroType", SetPlayerSummonSelectedHeroTypeArgs, DefaultResponse)
