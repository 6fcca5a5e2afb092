#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// The stages of every mode.
struct MetagameStagesConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
