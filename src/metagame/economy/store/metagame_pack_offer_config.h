#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// The packs on offer.
struct MetagamePackOfferConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
