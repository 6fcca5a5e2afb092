/*
 * Decides item by item which heroes a grid shows. Single filters test faction, type, class, trial,
 * rarity or membership of a deck, while a composite asks them all and passes on their change
 * events, so that its user can listen to one object. Tests of hero properties cast the item to
 * Hero first.
 */
#include "metagame/heroes/lists/item_filters.h"

#include <algorithm>
#include <utility>

#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/heroes/hero/factions.h"
#include "metagame/heroes/hero/hero.h"

namespace metagame {

namespace {

const Hero& AsHero(const IItem& item) {
    // A cast to a reference throws std::bad_cast when the item isn't a Hero.
    return dynamic_cast<const Hero&>(item);
}

}  // namespace

MultipleItemFilters& MultipleItemFilters::AddHeroFilter(std::shared_ptr<IItemFilter> filter) {
    // This has to come before the move below, which empties `filter`. The callback holds `this`,
    // so the composite must stay at its address while subscribed.
    subscriptions_.push_back(filter->HasChanged.Subscribe([this] { HasChanged.Raise(); }));
    filters_.push_back(std::move(filter));
    return *this;
}

bool MultipleItemFilters::IsVisible(const IItem& item) const {
    // Without any filters everything is visible; otherwise the first refusal ends the search.
    return std::ranges::all_of(filters_, [&](const auto& filter) { return filter->IsVisible(item); });
}

bool HeroFilterByFaction::IsVisible(const IItem& item) const {
    return (enableAll_ && faction_ == "all") || AsHero(item).Faction() == faction_;
}

bool HeroFilterByFactionTypeClass::IsVisible(const IItem& item) const {
    const Hero& hero = AsHero(item);
    const auto fits = [](const std::string& key, const std::string& value) { return key == "all" || key == value; };
    return fits(faction_, hero.Faction()) && fits(type_, hero.HeroType()) && fits(class_, hero.Class());
}

void HeroFilterByFactionTypeClass::Set(std::string& key, std::string value, bool notify) {
    key = std::move(value);
    if (notify) Notify();
}

bool HeroFilterByNotTrial::IsVisible(const IItem& item) const {
    return !AsHero(item).IsTrial();
}

bool HeroFilterGetOnlyRarityCommon::IsVisible(const IItem& item) const {
    return Rarities::IsCommon(AsHero(item).Rarity());
}

bool HeroFilterAllButLastDeck::IsVisible(const IItem& item) const {
    const HeroList team = provider_.DeckCache().GetDeckHeroes(battle::MatchType::Campaign, 0);
    // Compares ids, not kinds, so another copy of a hero in the team stays visible. Empty places
    // in the deck are skipped.
    return std::ranges::none_of(team, [&](const HeroPtr& hero) { return hero && hero->Id() == item.Id(); });
}

}  // namespace metagame
