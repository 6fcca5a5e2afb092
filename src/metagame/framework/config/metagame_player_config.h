#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// The server keeps rules of its own under this name; the client needs none of them.
struct MetagamePlayerConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
