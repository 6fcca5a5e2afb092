#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// Gifts that purchases unlock.
struct MetagamePurchaseGiftsConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
