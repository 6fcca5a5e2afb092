#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// Whose results are shown before the server confirms them.
struct MetagameMatchValidatorConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
