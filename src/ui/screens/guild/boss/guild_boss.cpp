/*
 * Helps screens that deal with guild bosses: it picks the figure for a boss stage, and it checks
 * whether the player may fight there, showing a tip with the reason when not.
 */
#include "ui/screens/guild/boss/guild_boss.h"

#include "foundation/time/date_time.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "metagame/progression/stages/enemy.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"
#include "ui/framework/screen.h"

namespace ui {

std::string GetBossFigureKey(const GuildBoss& boss, metagame::MetagameProvider& provider) {
    constexpr std::size_t Slots = 5;
    for (const auto& enemy : provider.HeroClient().GetTopEnemiesPerSlot(boss, Slots)) {
        if (enemy && enemy->IsBoss()) return FindFigure(GetUIAssetKey(*enemy));
    }
    // With no boss among the top enemies, the stage's own EnemyId picks the figure.
    return FindFigure(boss.EnemyId);
}

bool RefuseGuildBoss(Controller& screen, std::int32_t stageId) {
    using foundation::Localize;
    const GuildBoss* boss = screen.Provider().ConfigCache().GuildBossesConfig().FindByStageId(stageId);
    // A stage that isn't in the guild boss config is not refused here.
    if (!boss) return false;
    const metagame::MetagameGuildCache& guild = screen.Provider().GuildCache();
    // Checked before the tries, so a closed boss is reported as closed even when no tries are
    // left.
    if (!guild.IsGuildBossUnlocked(boss->BossKey)) {
        screen.Tips().ShowAlertMessageTip("guild_boss_is_closed");
        return true;
    }
    if (guild.GetRemainingTrials(boss->BossKey) > 0) return false;

    const foundation::SafeClock& clock = screen.Provider().SafeClock();
    // Seconds until the next midnight: at 22:00 this is 86400 - 79200 = 7200.
    const std::int64_t seconds = clock.SameDayMidnight() + foundation::SecondsPerDay - clock.Now();
    const std::int32_t cost = boss->UnlockActivityPoints;
    // With a cost below 1 the tip gives only the wait; otherwise it names the activity points too.
    screen.Tips().ShowAlertMessageTip(
        cost < 1 ? Localize("you_can_play_again_in_x", foundation::ToTimerWithLetters(seconds))
                 : Localize("guild_boss_attempts_exhausted_alert", foundation::ToTimerShort(seconds), cost));
    return true;
}

}  // namespace ui
