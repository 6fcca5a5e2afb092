/*
 * Keeps the tag of a guild boss at the top centre of the screen and sums the damage over its
 * forms. UpdatePosition also finds out whether the boss is still above the bar's place, which
 * IsBossBehind reports. Reset prepares for the next form but keeps the sum of hit points.
 */
#include "ui/screens/battle/view/guild_boss_tag.h"

#include <algorithm>

#include "engine/core/frame_loop.h"
#include "engine/ui/ui.h"
#include "engine/views/element.h"

namespace ui {

ELEMENT(GuildBossTag, battle::AEntityTag, progressBar, bar)

void LetBossOut(engine::CanvasGroup& bar, battle::EnemyTag* common, bool isBehind) {
    constexpr float FadeSeconds = 0.3f;
    // Meant to be called each frame: a frame of 0.03 seconds moves the alpha by 0.1.
    const float step = engine::FrameLoop::Current().RealDeltaTime() / FadeSeconds;
    bar.SetAlpha(std::clamp(bar.Alpha() + (isBehind ? -step : step), 0.0f, 1.0f));
    if (common) common->SetBarShown(isBehind);
}

void GuildBossTag::Reset() {
    isCounted_ = false;
    bar->SetAlpha(0);
}

void GuildBossTag::UpdatePosition(engine::Vec3 pos3d) {
    constexpr float BelowTopBar = 180;
    const engine::Ui& ui = engine::Ui::Current();
    const float safeTop = ui.GetScreen().safeArea.Max().y / ui.PixelsPerUnit();
    // In canvas units from the centre: a safe top of 1000 on a canvas 1080 high gives 1000 - 540 -
    // 180 = 280.
    const float highest = safeTop - ui.CanvasSize().y / 2 - BelowTopBar;
    // Where it stays while the boss is still out of sight.
    Owner().SetPosition({0, highest + 1, 0});
    AEntityTag::UpdatePosition(pos3d);
    content->SetActive(true);
    // Has to be read before the next line, which caps the height and would make this false for
    // good.
    isBehind_ = Owner().Position().y > highest;
    Owner().SetPosition({0, std::min(Owner().Position().y, highest), 0});
}

void GuildBossTag::UpdateInfo(const battle::ITagInfoProvider& boss) {
    // A boss that has just come knows its hit points a frame later.
    if (boss.VisualMaxHP() < 1) return;
    // Adds each form once. After a form of 1000, one of 500 with 300 left shows 1500 - 300 = 1200
    // damage. At full health it shows 1000, the same as at the end of the first form, so without
    // the -1 the bar wouldn't be refilled.
    if (!std::exchange(isCounted_, true)) {
        previousBossHpSum_ += boss.VisualMaxHP();
        shownDamage_ = -1;
    }
    const std::int64_t damage = previousBossHpSum_ - boss.VisualHP();
    if (std::exchange(shownDamage_, damage) == damage) return;
    progressBar->Fill(boss.VisualMaxHP() - boss.VisualHP(), boss.VisualMaxHP());
    progressBar->progressText->SetKey("battle_damage_of", damage, previousBossHpSum_);
}

}  // namespace ui
