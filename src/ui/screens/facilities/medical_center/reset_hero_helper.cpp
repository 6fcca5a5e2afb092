/*
 * Answers the questions around a reset from the caches and the config, without changing anything
 * in them. The price depends on the player's campaign stage alone, not on the hero, so CanPay
 * needs no hero either. CashBackAllItems is a preview for display; what the player really gets
 * comes from the client's reset.
 */
#include "ui/screens/facilities/medical_center/reset_hero_helper.h"

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "ui/screens/heroes/common/hero_notices.h"

namespace ui::ResetHeroHelper {

metagame::ListedItems CashBackAllItems(const metagame::HeroPtr& hero, const metagame::MetagameProvider& provider) {
    metagame::ListedItems items = {hero};
    for (const auto& gear : provider.GearCache().GetHeroGears(hero->Id())) items.push_back(gear);
    for (const auto& currency : provider.HeroCache().GetCashBackFromHeroSpentPerCurrency(*hero))
        items.push_back(currency.Clone());
    return items;
}

metagame::Currency Cost(const metagame::MetagameProvider& provider) {
    return provider.ConfigCache().HeroConfig().Reset.GetCostForStageId(provider.PlayerCache().CampaignStageId());
}

bool CanPay(const metagame::MetagameProvider& provider) {
    return provider.CurrenciesCache().HasEnoughCurrency(Cost(provider));
}

// Tries the reset out on a copy of the hero list. The list's pointers still lead to the cached
// heroes, so the hero is cloned before its level is set to 1; otherwise the cache itself would
// change. An unknown id leaves the list as it is.
std::string PitchWarning(const std::string& heroId, const metagame::MetagameProvider& provider) {
    metagame::HeroList heroes = provider.HeroCache().GetAllHeroes();
    for (metagame::HeroPtr& hero : heroes) {
        if (hero->Id() != heroId) continue;
        hero = hero->CloneHero();
        hero->SetBaseLevel(1);
    }
    return ui::PitchWarning(heroes, provider);
}

bool DefendsInArena(const std::string& heroId, const metagame::MetagameProvider& provider) {
    return provider.DeckCache().DeckHasHeroId("pvparena", heroId);
}

}  // namespace ui::ResetHeroHelper
