#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// The VIP levels and what they give.
struct MetagameVIPConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
