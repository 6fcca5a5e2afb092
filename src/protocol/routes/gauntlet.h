#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(RefreshGauntlet, "metagame.gauntletHandler.refreshGauntlet", DefaultArgs, RefreshGauntletResponse)
HC_STATE(RefreshGauntlet)
