/*
 * Finds a skill record by id and level with a linear search.
 */
#include "metagame/progression/match/skill_config.h"

#include <algorithm>

#include "metagame/framework/config/configuration.h"

namespace metagame {

const battle::SkillData* SkillConfig::GetSkill(std::string_view id, std::int32_t level) const {
    const auto skill = std::ranges::find_if(Skills, [&](const battle::SkillData& data) {
        // Records without metadata are passed over; one without a level matches level 1.
        return data.Metadata && data.Metadata->Id == id && data.Metadata->Level.value_or(1) == level;
    });
    // Points into Skills, so it is good as long as that vector stays unchanged.
    return skill == Skills.end() ? nullptr : &*skill;
}

}  // namespace metagame

template struct metagame::Configuration<metagame::SkillConfig>;
