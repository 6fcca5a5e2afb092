#pragma once

#include <string>

#include "metagame/heroes/hero/hero_attributes.h"
#include "ui/components/items/skill_button.h"

namespace ui {

// The look keeps pointing into the skill.
SkillLook ToSkillLook(const metagame::MetagameSkill& skill);

// "Blizzard (Lv. 2)"; the name alone while it is locked.
std::string GetSkillTitle(const metagame::MetagameSkill& skill);
// What it does at its level, or will do once it is open.
std::string GetSkillDescription(const metagame::MetagameSkill& skill);
// What it does at each of its levels, and when the next one comes.
std::string GetSkillLadder(const metagame::MetagameSkill& skill);

}  // namespace ui
