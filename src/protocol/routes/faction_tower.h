#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(RefreshFactionTowers, "metagame.factionTowerHandler.refreshFactionTowers", DefaultArgs, RefreshFactionTowersResponse)
HC_STATE(RefreshFactionTowers)
