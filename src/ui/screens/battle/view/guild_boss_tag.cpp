#include "ui/screens/battle/view/guild_boss_tag.h"

#include "engine/views/element.h"

namespace ui {

ELEMENT(GuildBossTag, battle::AEntityTag, progressBar)

void GuildBossTag::UpdateInfo(const battle::ITagInfoProvider& boss) {
    if (!std::exchange(isCounted_, true)) {
        previousBossHpSum_ += boss.VisualMaxHP();
        shownDamage_ = -1;
    }
    const std::int64_t damage = previousBossHpSum_ - boss.VisualHP();
    if (std::exchange(shownDamage_, damage) == damage) return;
    progressBar->Fill(boss.VisualMaxHP() - boss.VisualHP(), boss.VisualMaxHP());
    progressBar->progressText->SetLocalizationKey("battle_damage_of", damage, previousBossHpSum_);
}

}  // namespace ui
