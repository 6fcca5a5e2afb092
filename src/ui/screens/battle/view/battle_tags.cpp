/*
 * Creates, updates and removes the tags of heroes, enemies, projectiles and barriers, and drives
 * the two kinds of boss bar. OnCreated builds the tag sets, Setup then clears them and stores the
 * camera, and only after that may tags be added, since each takes the camera. Every update first
 * shows the gathered damage numbers and then refreshes the boss bars from the boss's provider.
 */
#include "ui/screens/battle/view/battle_tags.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/core/frame_loop.h"
#include "engine/ui/canvas.h"
#include "engine/ui/ui.h"
#include "engine/views/element.h"
#include "engine/world/world_camera.h"

namespace ui {

ELEMENT(BattleTags, Widget, tagRoot, bossBar, guildBossTab, bossSlider, bossHp)

void BattleTags::OnCreated() {
    // Enough for most battles; making more at once would only lengthen the loading.
    heroTags_.emplace("HeroTag", 0, *tagRoot);
    enemyTags_.emplace("EnemyTag", 40, *tagRoot);
    projectileTags_.emplace("ProjectileTag", 5, *tagRoot);
}

void BattleTags::Setup(WorldCamera& gameplayCamera) {
    Release();
    camera_ = &gameplayCamera;
}

void BattleTags::Release() {
    heroTags_->Clear();
    enemyTags_->Clear();
    projectileTags_->Clear();
    // The list is emptied before the first tag is destroyed, so it never holds a destroyed node.
    for (const Ref<Node>& tag : std::exchange(barrierTags_, {})) tag->Destroy();
    guildBossTab->SetVisible(false);
    guildBossId_.reset();
    numbers_ = {};
    boss_.reset();
}

void BattleTags::AddHeroTag(std::int16_t id, const Provider& hero) {
    heroTags_->Add(id).Setup(hero, *camera_, Box(), false);
}

void BattleTags::AddEnemyTag(std::int16_t id, const Provider& enemy, bool isBoss, bool isGuild) {
    // A boss has a common tag too, for its numbers.
    battle::EnemyTag& tag = enemyTags_->Add(id);
    tag.Setup(enemy, *camera_, Box(), isBoss);
    if (!isBoss) return;
    // A guild boss uses its own tab and leaves boss_ alone, so the large bar keeps following
    // whichever common boss it had.
    if (isGuild) {
        guildBossId_ = id;
        guildBossTab->SetVisible(true);
        guildBossTab->Setup(enemy, *camera_, Box(), true);
        return;
    }
    // The large bar is the latest boss's; an earlier one gets its own again.
    if (const auto earlier = boss_.lock()) {
        // The earlier boss may still live while its tag is already removed, hence the check.
        if (battle::EnemyTag* const its = enemyTags_->Find(earlier->Id())) its->SetBarShown(true);
    }
    boss_ = enemy;
}

void BattleTags::AddProjectileTag(std::int16_t id, const Provider& projectile) {
    projectileTags_->Add(id).Setup(projectile, *camera_, Box(), false);
}

void BattleTags::AddBarrierTag(const Provider& barrier) {
    auto& tag = Views::Current().Create<battle::BarrierTag>(*tagRoot);
    tag.Setup(barrier, *camera_, Box(), false);
    barrierTags_.emplace_back(&tag.Owner());
}

void BattleTags::DestroyEnemyTag(std::int16_t id) {
    enemyTags_->Remove(id);
    // Without a guild boss the optional is empty and differs from every id, so this returns for
    // common enemies too.
    if (id != guildBossId_) return;
    guildBossTab->SetVisible(false);
    guildBossId_.reset();
}

void BattleTags::ShowTagDeadFeedback(std::int16_t id) {
    // Both sets are asked, because the caller passes an id without saying which kind of unit it
    // belongs to.
    if (auto* const tag = enemyTags_->Find(id)) tag->Dead();
    if (auto* const tag = projectileTags_->Find(id)) tag->Dead();
}

void BattleTags::OnUpdate() {
    numbers_.Show(*enemyTags_, FrameLoop::Current().Time());
    ShowBoss();
}

void BattleTags::ShowBoss() {
    if (guildBossId_) LetBossOut(*guildBossTab->bar, enemyTags_->Find(*guildBossId_), guildBossTab->IsBossBehind());
    const auto boss = boss_.lock();
    // The bar goes away when the provider is gone or its visual HP reaches zero, whichever comes
    // first.
    const bool shown = boss && boss->VisualHP() > 0;
    // Acts only on a change; resetting alpha and slider each frame would undo what the steps below
    // have shown.
    if (bossBar->Owner().ActiveSelf() != shown) {
        bossBar->Owner().SetActive(shown);
        bossBar->SetAlpha(0);
        if (shown) bossSlider->SetValue(1, false);
    }
    if (!shown) return;
    LetBossOut(*bossBar, enemyTags_->Find(boss->Id()), IsBehindBar(*boss));
    bossSlider->SetValue(static_cast<float>(boss->VisualHP()) / static_cast<float>(boss->VisualMaxHP()), true);
    // Reads the value back from the slider so that text and bar agree. Rounding up keeps a living
    // boss off 0%: a value of 0.004 gives 1%.
    bossHp->SetText(fmt::format("{:.0f}%", std::ceil(100 * bossSlider->Value())));
}

bool BattleTags::IsBehindBar(const battle::ITagInfoProvider& boss) const {
    const Ui& ui = Ui::Current();
    // Projects the boss's head into canvas space, the offset growing with its scale. Only height
    // is compared, so a boss far to the side of the bar counts as behind it as well.
    const Vec3 head = boss.VisualPosition() + boss.TagOffset() * boss.Scale();
    return ui.FromScreen(camera_->Now().WorldToScreen(head, ui.GetScreen().size).Xy()).y >
           bossBar->Box().WorldCenter().y;
}

}  // namespace ui
