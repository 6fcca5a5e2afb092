#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// Stages and stars of the shooter.
struct MetagameShooterConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
