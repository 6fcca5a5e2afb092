/*
 * Picks the heroes who could wear the gear of a product and have something lesser, or nothing, in
 * its slot, then puts them in order for display.
 */
#include "ui/screens/store/currency/gear_equip_info.h"

#include <algorithm>
#include <tuple>

#include "metagame/economy/store/store_product.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/gear/gear.h"
#include "metagame/heroes/gear/metagame_gear_config.h"
#include "metagame/heroes/hero/hero.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"

namespace ui {

namespace {
constexpr std::int32_t FirstGrownLevel = 21;
}

metagame::ListedItems GetHeroesImprovedBy(const metagame::StoreProduct& product, metagame::MetagameProvider& provider) {
    const std::vector<metagame::Reward> rewards = metagame::GetRewards(product);
    // Only the first reward decides whether a product counts as gear.
    if (rewards.empty() || rewards[0].Category != metagame::Categories::Gear) return {};
    const auto* gear = provider.ConfigCache().GearConfig().FindGearInfo(rewards[0].Type);
    if (!gear) return {};

    std::vector<std::shared_ptr<metagame::Hero>> heroes;
    for (const auto& hero : provider.HeroCache().GetAllHeroes()) {
        if (hero->Tier() < metagame::TierType::R || hero->Level() < FirstGrownLevel) continue;
        if (hero->HeroType() != gear->Metadata.HeroType) continue;
        const auto& worn = hero->Gears().GetGear(gear->Metadata.Slot);
        // An empty slot counts as improved, gear of an equal tier doesn't.
        if (!worn || worn->Tier() < gear->Metadata.Tier) heroes.push_back(hero);
    }
    std::ranges::stable_sort(heroes, {}, [&](const auto& hero) {
        // False sorts before true, so heroes of the gear's own faction lead. The minus puts level
        // 60 before level 40, and equal heroes keep the order of the cache.
        return std::tuple(hero->Faction() != rewards[0].Faction, hero->Faction(), -hero->Level());
    });
    return {heroes.begin(), heroes.end()};
}

}  // namespace ui
