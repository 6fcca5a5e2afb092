/*
 * Decides which badges to show for heroes, gear, portraits and summons. Each answer is worked out
 * anew from the player's caches, the configuration and flags for what has been seen, so it is as
 * current as those are. An id that leads to no hero or gear gives false. The checks for a whole
 * list repeat the check for one entry and stop at the first hit, and gear badges in the hero list
 * are limited to heroes that pass IsInUse.
 */
#include "metagame/heroes/hero_badges.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <tuple>

#include "engine/core/numbers.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/badges/custom_flags_helper.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_config.h"
#include "metagame/heroes/resonation/metagame_resonation_cache.h"
#include "metagame/heroes/summon/metagame_player_summon_cache.h"

namespace metagame {

bool HeroBadges::CanAscend(std::string_view heroId) const {
    const HeroPtr hero = provider_.HeroCache().GetHero(heroId);
    return hero && hero->CanAscend();
}

bool HeroBadges::HasAnyAscendableHero() const {
    return std::ranges::any_of(provider_.HeroCache().GetAllHeroes(),
                               [](const HeroPtr& hero) { return hero->IsAutoAscendable(); });
}

bool HeroBadges::HasUnlockedSkill(std::string_view heroId) const {
    const HeroPtr hero = provider_.HeroCache().GetHero(heroId);
    return hero && std::ranges::any_of(hero->Attributes().Skills, [&](const MetagameSkill& skill) {
               // This is a flag in local storage for the hero and skill; the hero's level isn't
               // looked at.
               return provider_.LocalPersistence().GetSkillUnlocked(heroId, skill.Id);
           });
}

bool HeroBadges::HasGearToEquip(const Hero& hero) const {
    return !hero.IsTrial() && std::ranges::any_of(Gears::Slots, [&](std::string_view slot) {
        return provider_.GearCache().GetGearToEquip(hero, slot) != nullptr;
    });
}

bool HeroBadges::HasGearToEquip(std::string_view heroId) const {
    const HeroPtr hero = provider_.HeroCache().GetHero(heroId);
    return hero && HasGearToEquip(*hero);
}

bool HeroBadges::IsInUse(const Hero& hero) const {
    // The list badges test this before looking for gear, so heroes on the bench raise none and
    // cost no search.
    return hero.IsResonated() || provider_.HeroCache().IsOnTop5LevelHeroes(hero.Id());
}

bool HeroBadges::HasHeroListViewNotification(std::string_view heroId) const {
    const HeroPtr hero = provider_.HeroCache().GetHero(heroId);
    return hero && IsInUse(*hero) && HasGearToEquip(*hero);
}

bool HeroBadges::HasAnyHeroListViewNotification() const {
    return std::ranges::any_of(provider_.HeroCache().GetAllHeroes(),
                               [this](const HeroPtr& hero) { return IsInUse(*hero) && HasGearToEquip(*hero); });
}

bool HeroBadges::CanEnhanceGear(std::string_view gearId) const {
    const GearPtr target = provider_.GearCache().GetGear(gearId);
    if (!target || target->IsMaxLevel()) return false;
    const MetagameGearConfig& config = provider_.ConfigCache().GearConfig();
    const MetagameCurrenciesCache& currencies = provider_.CurrenciesCache();

    // A total, like the gear's own exp, so only the difference has to be filled.
    const std::int64_t wanted = config.GetTotalLevelUpExp(target->Tier(), target->Level());
    std::int64_t exp = target->Exp();
    // Takes as many as are needed.
    const auto use = [&](std::int64_t points, std::int64_t amount) {
        // Points of 0 would divide by zero below. Once the goal is reached, further calls change
        // nothing.
        if (points <= 0 || exp >= wanted) return;
        // Rounded up, since pieces can't be split. With 250 missing and 100 points each, 3 are
        // needed: whoever has 2 gets to 200, whoever has 3 overshoots by 50.
        const float needed = std::ceil(static_cast<float>(wanted - exp) / static_cast<float>(points));
        exp += points * std::min(engine::ToInt64(needed), amount);
    };
    // Tokens go first, so gear is counted only for what they leave open.
    for (const std::string_view token : {Currencies::CommonEnhancementToken, Currencies::RareEnhancementToken}) {
        use(config.GetTokenEnhancementPoints(token), currencies.GetCurrencyAmount(token));
    }
    GearList materials = provider_.GearCache().GetAllUnequippedGearsWithoutGrouping();
    // The target may be unequipped too, and can't be its own material.
    std::erase(materials, target);
    // Lowest tier first, then by slot, then the least exp. The order matters because it decides
    // the overshoot, and with it the price.
    std::ranges::stable_sort(materials, [](const GearPtr& a, const GearPtr& b) {
        return std::tuple(a->Tier(), std::string_view(a->Slot()), a->Exp()) <
               std::tuple(b->Tier(), std::string_view(b->Slot()), b->Exp());
    });
    for (const GearPtr& gear : materials) {
        if (gear->Tier() <= TierType::Lx && !gear->IsBetterThan(*target))
            use(config.GetEnhancementPoints(gear->Tier()) + gear->Exp(), 1);
    }
    // The price follows the exp gained, overshoot included: 300 points used for a gap of 250 are
    // paid as 300.
    return exp >= wanted && currencies.HasEnoughCurrency(config.GetLevelUpCost(exp - target->Exp()));
}

bool HeroBadges::CanEnhanceGearOnSlot(std::string_view gearId) const {
    const GearPtr gear = provider_.GearCache().GetGear(gearId);
    const HeroPtr hero = gear ? provider_.HeroCache().GetHero(gear->HeroId()) : nullptr;
    return hero && IsInUse(*hero) && CanEnhanceGear(gearId);
}

bool HeroBadges::HasPortraitOrStoryNotSeen(std::string_view heroKey) const {
    // HasStoryNotSeen doesn't ask whether the configuration has a story for this hero, so that is
    // tested first.
    return provider_.ConfigCache().PortraitConfig().HeroHasStory(heroKey) && HasStoryNotSeen(heroKey);
}

bool HeroBadges::HasStoryNotSeen(std::string_view heroKey) const {
    const std::string key(heroKey);
    return provider_.PortraitCache().HasHeroPortrait(key) && !provider_.PortraitCache().HasSeenStory(key);
}

bool HeroBadges::HasAnyStoryNotSeen() const {
    return std::ranges::any_of(provider_.PortraitCache().GetAllPortraits(),
                               [this](const auto& portrait) { return HasPortraitOrStoryNotSeen(portrait.first); });
}

bool HeroBadges::HasPortraitProgression(std::string_view heroKey) const {
    return provider_.PortraitCache().HasPortraitProgressionPrizeToCollect(std::string(heroKey));
}

bool HeroBadges::HasAnyPortraitProgression() const {
    return provider_.PortraitCache().HasAnyPortraitProgressionPrizeToCollect();
}

bool HeroBadges::HasResonatingCrystalSlotToUnlock() const {
    const MetagameResonationConfig& config = provider_.ConfigCache().ResonationConfig();
    const std::int32_t capacity = provider_.ResonationCache().Capacity();
    // The price is looked up last, after it is certain that the slots aren't at their maximum and
    // that the price table isn't empty. A capacity of 0 shows no badge.
    return capacity > 0 && capacity < config.MaxCapacity && !config.UnlockCost.AmountByLevel.empty() &&
           provider_.CurrenciesCache().HasEnoughCurrency(config.GetUnlockSlotCost(capacity));
}

bool HeroBadges::HasSummonStargazingNotification() const {
    if (!provider_.PlayerSummonCache().IsStargazingUnlocked()) return false;
    // A view that was never opened gets the badge even without scrolls; after that it takes enough
    // scrolls and a flag not yet set.
    if (!provider_.LocalPersistence().GetViewSeen("stargazing")) return true;
    return !custom_.HasSeenSummonStargazing() && HasEnoughToSummon(provider_, Currencies::ScrollStargazing);
}

bool HeroBadges::HasEnoughToSummon(const MetagameProvider& provider, std::string_view currency) {
    const std::int64_t amount = provider.CurrenciesCache().GetCurrencyAmount(currency);
    // Friendship needs 100, the three scrolls 10. Any other currency gives false, however much
    // there is.
    if (currency == Currencies::Friendship) return amount >= 100;
    return amount >= 10 && (currency == Currencies::ScrollHeroCommon || currency == Currencies::ScrollHeroFaction ||
                            currency == Currencies::ScrollStargazing);
}

}  // namespace metagame
