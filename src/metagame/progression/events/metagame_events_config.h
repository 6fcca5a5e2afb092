#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// The live events.
struct MetagameEventsConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
