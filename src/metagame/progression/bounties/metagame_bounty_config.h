#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// The rules of the bounty board.
struct MetagameBountyConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
