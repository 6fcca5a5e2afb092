/*
 * Turns a skill into the look of its button and into its title, description and ladder of levels.
 * The texts are built from the skill's id and level on each call, and nothing is stored.
 */
#include "ui/screens/heroes/common/skill_texts.h"

#include <fmt/format.h>

#include <algorithm>

#include "foundation/localization/game_localization_extensions.h"
#include "foundation/localization/localization_extensions.h"
#include "foundation/util/text_utils.h"
#include "ui/components/colors.h"

namespace ui {

using foundation::Localize;

SkillLook ToSkillLook(const metagame::MetagameSkill& skill) {
    return {.SkillKey = skill.Id,
            .UnlockLevel = skill.UnlockLevel,
            .SkillLevel = skill.Level,
            .IsUltimate = skill.IsUltimate,
            .IsAutoAttack = skill.IsAutoAttack};
}

std::string GetSkillTitle(const metagame::MetagameSkill& skill) {
    std::string name = foundation::ToLocalizedSkillName(skill.Id, skill.Level);
    if (!skill.IsUnlocked()) return name;
    return fmt::format("{} ({})", name, Localize("level_short_indicator", skill.Level));
}

std::string GetSkillDescription(const metagame::MetagameSkill& skill) {
    // Descriptions start at level 1, so a skill at level 0 shows what its first level will do.
    return foundation::ToLocalizedSkillDesc(skill.Id, std::max(skill.Level, 1));
}

std::string GetSkillLadder(const metagame::MetagameSkill& skill) {
    using foundation::TextUtils::ApplyColor;
    std::string text;
    // At level 2 of 4, the second step is plain and the others are greyed; the third also says at
    // which hero level it comes. At the highest level no such note appears, because the loop ends
    // before a next step.
    for (int level = 1; level <= skill.MaxLevel; ++level) {
        if (level > 1) text += "\n\n";
        const std::string step = fmt::format("({}) {}", Localize("level_short_indicator", level),
                                             foundation::ToLocalizedSkillDesc(skill.Id, level));
        text += level == skill.Level ? step : ApplyColor(step, ThemeColor("disabled"));
        if (level == skill.Level + 1)
            text += " " + ApplyColor(Localize("unlock_at_level", skill.NextUpgradeHeroLevel), ThemeColor("bad"));
    }
    return text;
}

}  // namespace ui
