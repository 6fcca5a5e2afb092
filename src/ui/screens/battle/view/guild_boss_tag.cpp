#include "ui/screens/battle/view/guild_boss_tag.h"

#include "engine/views/element.h"
#include "foundation/util/composite_format.h"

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
    progressBar->SetText({foundation::Format("{0:N0} / {1:N0}", damage, previousBossHpSum_)});
}

}  // namespace ui
