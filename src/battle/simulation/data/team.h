#pragma once

#include "battle/simulation/data/named_enum.h"

namespace battle {

BATTLE_ENUM(Team, int32_t, Home = 0, Visitor = 1, Both = 2, None = 3)

}  // namespace battle
