#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(GetFactionSummon, "metagame.factionSummonHandler.getFactionSummon", DefaultArgs, GetFactionSummonResponse)
HC_STATE(GetFactionSummon)
HC_REQUEST(SelectFactionSummon, "metagame.factionSummonHandler.selectFactionSummon", SelectFactionSummonArgs, DefaultResponse)
HC_REQUEST(UnlockFactionSummon, "metagame.factionSummonHandler.unlockFactionSummon", UnlockFactionSummonArgs, DefaultResponse)
