#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// The heroes' skills.
struct SkillConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
