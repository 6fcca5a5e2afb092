#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// When the device reminds the player.
struct MetagameNotificationConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
