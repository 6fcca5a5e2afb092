#include "ui/screens/heroes/level_up/level_up_rules.h"

namespace ui {

LevelUpState GetLevelUpState(const metagame::Hero& hero, std::int32_t levelCap) {
    if (hero.IsResonated()) return LevelUpState::Resonated;
    if (hero.IsMaxLevel()) return hero.IsMaxTier() ? LevelUpState::Finished : LevelUpState::NeedsAscension;
    return hero.Level() < levelCap ? LevelUpState::Open : LevelUpState::Capped;
}

std::optional<metagame::MetagameSkill> FindChangedSkill(const metagame::Hero& before, const metagame::Hero& after) {
    const auto &had = before.Attributes().Skills, &has = after.Attributes().Skills;
    for (std::size_t i = 0; i < had.size() && i < has.size(); ++i) {
        if (had[i].Level != has[i].Level) return has[i];
    }
    return std::nullopt;
}

}  // namespace ui
