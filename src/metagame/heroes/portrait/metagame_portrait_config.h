#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// The heroes' stories and portrait prizes.
struct MetagamePortraitConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
