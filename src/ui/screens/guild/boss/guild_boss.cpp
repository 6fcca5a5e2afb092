#include "ui/screens/guild/boss/guild_boss.h"

#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "metagame/progression/stages/enemy.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"

namespace ui {

std::string GetBossFigureKey(const GuildBoss& boss, metagame::MetagameProvider& provider) {
    constexpr std::size_t Slots = 5;
    for (const auto& enemy : provider.HeroClient().GetTopEnemiesPerSlot(boss, Slots)) {
        if (enemy && enemy->IsBoss()) return FindFigure(GetUIAssetKey(*enemy));
    }
    return FindFigure(boss.EnemyId);
}

}  // namespace ui
