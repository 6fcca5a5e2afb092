#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "battle/simulation/match/skill_data.h"

namespace metagame {

// The heroes' skills, one record for each level.
struct SkillConfig {
    // Null when there is none. Records without a level are of the first.
    const battle::SkillData* GetSkill(std::string_view id, std::int32_t level) const;

    std::vector<battle::SkillData> Skills;
    FIELDS(Skills)
};

}  // namespace metagame
