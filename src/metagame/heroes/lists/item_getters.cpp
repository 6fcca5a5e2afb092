/*
 * Supplies the heroes that a grid lists and raises Updated when the grid should read them again.
 * One getter holds a list given by its owner, one reads the hero cache at each call, and one
 * builds its list once in the constructor. The latter two are told of changes through the
 * `observe` function that the caller passes in.
 */
#include "metagame/heroes/lists/item_getters.h"

#include <algorithm>
#include <utility>

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/empty_id.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/hero/hero_enricher.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"

namespace metagame {

void ListItemGetter::SetItems(ListedItems items) {
    // The list is replaced before the event is raised, so that listeners calling GetItems get the
    // new one.
    items_ = std::move(items);
    Updated.Raise();
}

void ListItemGetter::AddItems(const ListedItems& items) {
    // Appends without looking for duplicates.
    items_.insert(items_.end(), items.begin(), items.end());
    Updated.Raise();
}

PlayerHeroesGetter::PlayerHeroesGetter(MetagameProvider& provider, const ObserveCache& observe) : provider_(provider) {
    // Changes of gear also refresh the grid, though the list itself comes from the hero cache
    // alone. The callbacks hold `this`, so the getter has to outlive the observation.
    observe(provider.GearCache(), [this] { Updated.Raise(); });
    observe(provider.HeroCache(), [this] { Updated.Raise(); });
}

ListedItems PlayerHeroesGetter::GetItems() const {
    const HeroList& heroes = provider_.HeroCache().GetAllHeroes();
    return {heroes.begin(), heroes.end()};
}

PortraitHeroesGetter::PortraitHeroesGetter(MetagameProvider& provider, const ObserveCache& observe) {
    const MetagameHeroConfig& config = provider.ConfigCache().HeroConfig();
    const PlayerHeroEnricher enricher(provider);
    const AscensionPool pool(provider.HeroCache().GetAllHeroes(), config);
    for (const auto* info : config.GetCollectableHeroes(CollectableContext::Of(provider))) {
        const auto* rarity = config.GetRarityConfig(info->Metadata.Rarity);
        // Heroes whose rarity has no config are left out of the list.
        if (!rarity) continue;
        // High enough for all that its skills can become.
        std::int32_t level = config.GetMaxLevel(rarity->LastTier, info->Metadata.Faction);
        for (std::size_t slot = 0; slot < info->Metadata.Skills.size(); ++slot) {
            // The highest of all limits wins: with a maximum level of 100 and last skill unlocks
            // at 80 and 120, the hero gets level 120.
            level = std::max(level, config.GetSkillLastUnlockLevel(slot, rarity->Id));
        }
        const auto hero = std::make_shared<Hero>();
        // All these heroes share one id, so only their kind tells them apart.
        hero->SetId(std::string(EmptyId));
        hero->SetItemInfoId(info->Id);
        hero->SetBaseLevel(level);
        hero->SetTier(rarity->LastTier);
        enricher.Enrich(*hero, pool, false);
        heroes_.push_back(hero);
    }
    // A change of portraits only raises the event; the heroes built above stay as they are.
    observe(provider.PortraitCache(), [this] { Updated.Raise(); });
}

}  // namespace metagame
