#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// Offers, monthly cards and consumables of the store.
struct MetagameStoreConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
