#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// The campaign's chapters.
struct MetagameChaptersConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
