#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// Limits of friends and their gifts.
struct MetagameFriendsConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
