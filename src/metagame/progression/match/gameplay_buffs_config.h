#pragma once

#include "battle/simulation/match/match.h"

namespace metagame {

// The buffs to choose from in a run, just as battles take them.
struct GameplayBuffsConfig : battle::MatchBuffsConfig {};

}  // namespace metagame
