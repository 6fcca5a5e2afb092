#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// What is in each kind of chest.
struct MetagameChestsConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
