/*
 * Holds the player's gear and the lists that callers read. The wardrobe has the single pieces;
 * gears_, unequipped_ and the maps by wearer, slot and hero type are rebuilt from them by Index.
 * Changes are made in the wardrobe and followed by ForceRefreshGearsCache, which drops expired
 * pieces, enriches, sorts, indexes and notifies the observers. TakeSettledIds differs: it swaps
 * ids in place without a refresh.
 */
#include "metagame/heroes/gear/metagame_gear_cache.h"

#include <algorithm>
#include <iterator>
#include <tuple>
#include <unordered_set>
#include <utility>

#include "foundation/time/safe_clock.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "protocol/authenticate_payload.pb.h"

namespace metagame {

namespace {

// Outlives each call, so the getters can return a reference to it when a key has no gear.
const GearList NoGear;

const GearList& Lookup(const std::unordered_map<std::string, GearList>& map, const std::string& key) {
    const auto found = map.find(key);
    return found == map.end() ? NoGear : found->second;
}

}  // namespace

MetagameGearCache::MetagameGearCache(MetagameProvider& provider)
    : MetagameCache(provider),
      wardrobe_(provider.ConfigCache().GearConfig(),
                [&provider](const std::string& heroId) -> std::optional<Wardrobe::Wearer> {
                    // Looked up at each call, so the wardrobe gets the hero's present faction and
                    // type, or nothing when there is no such hero.
                    const HeroPtr hero = provider.HeroCache().GetHero(heroId);
                    if (!hero) return std::nullopt;
                    return Wardrobe::Wearer{hero->Faction(), hero->HeroType()};
                }) {}

void MetagameGearCache::OnLogin(const LoginData& login) {
    UpdateCache(login.Payload.datagears());
}

void MetagameGearCache::UpdateCache(const google::protobuf::RepeatedPtrField<protos::DataGear>& gears) {
    GearList& all = wardrobe_.Gears();
    all.clear();
    for (const protos::DataGear& gear : gears) all.push_back(std::make_shared<Gear>(gear));
    // Another player may have logged in.
    std::erase_if(untoldChests_, [this](const OpenedChests& opened) {
        // A chest stays while at least one of its pieces is found; one without pieces goes.
        return std::ranges::none_of(opened.Gears, [this](const Reward& gear) { return GetGear(gear.Id) != nullptr; });
    });
    ForceRefreshGearsCache();
}

GearList MetagameGearCache::GetAllUnequippedGearsWithoutGrouping() const {
    GearList unequipped;
    // Works on single pieces, so three equal ones appear three times here but once in the grouped
    // lists.
    std::ranges::copy_if(wardrobe_.Gears(), std::back_inserter(unequipped),
                         [](const GearPtr& gear) { return gear->IsInContent() && !gear->IsEquipped(); });
    return unequipped;
}

const GearList& MetagameGearCache::GetHeroGears(const std::string& heroId) const {
    // The reference leads into the index and mustn't be held across a refresh, which clears it.
    return Lookup(byHero_, CurrentId(heroId));
}

GearPtr MetagameGearCache::GetHeroGearForSlot(const std::string& heroId, std::string_view slot) const {
    for (const GearPtr& gear : GetHeroGears(heroId)) {
        if (gear->Slot() == slot) return gear;
    }
    return nullptr;
}

const GearList& MetagameGearCache::GetUnequippedGearsForHero(const Hero& hero) const {
    return Lookup(byHeroType_, hero.HeroType());
}

const GearList& MetagameGearCache::GetUnequippedGearsForHeroAndSlot(const Hero& hero, std::string_view slot) const {
    return GetUnequippedGearsForHeroTypeAndSlot(hero.HeroType(), slot);
}

const GearList& MetagameGearCache::GetUnequippedGearsForHeroTypeAndSlot(std::string_view heroType,
                                                                        std::string_view slot) const {
    return Lookup(bySlotType_, Gear::GetSlotType(slot, heroType));
}

GearPtr MetagameGearCache::GetGearToEquip(const Hero& hero, std::string_view slot) const {
    // The candidates come strongest first, in the order in which Index fills the lists.
    return FindGearToEquip(GetUnequippedGearsForHeroAndSlot(hero, slot), hero.Faction(),
                           hero.Gears().GetGear(slot).get(), Provider().ConfigCache().GearConfig().PercentFactionBonus);
}

void MetagameGearCache::AddGears(const GearList& gears) {
    // After a lost connection a log-in may have brought them already.
    std::ranges::copy_if(gears, std::back_inserter(wardrobe_.Gears()),
                         [this](const GearPtr& gear) { return !wardrobe_.Find(gear->Id()); });
    ForceRefreshGearsCache();
}

void MetagameGearCache::TellOfChests(OpenedChests opened) {
    untoldChests_.push_back(std::move(opened));
    // No piece changes here, so observers are told without a refresh.
    NotifyObservers();
}

void MetagameGearCache::DeleteGears(const GearList& gears) {
    // Views into the ids of `gears`, whose pointers keep the pieces alive while they are erased. A
    // grouped entry deletes one piece, whatever its amount.
    std::unordered_set<std::string_view> ids;
    for (const GearPtr& gear : gears) ids.insert(gear->Id());
    std::erase_if(wardrobe_.Gears(), [&](const GearPtr& gear) { return ids.contains(gear->Id()); });
    ForceRefreshGearsCache();
}

void MetagameGearCache::TakeSettledIds() {
    for (const GearPtr& gear : wardrobe_.Gears()) {
        gear->SetId(CurrentId(gear->Id()));
        gear->SetHeroId(CurrentId(gear->HeroId()));
    }
}

void MetagameGearCache::ForceRefreshGearsCache() {
    RefreshGearsCache();
    NotifyObservers();
}

// The order counts: expired pieces go before work is spent on them, levels must be set before the
// sort compares them, and the index is built from the finished list.
void MetagameGearCache::RefreshGearsCache() {
    GearList& all = wardrobe_.Gears();
    wardrobe_.RemoveExpired(Provider().SafeClock().Now());
    const GearEnricher enricher(Provider().ConfigCache().GearConfig());
    for (const GearPtr& gear : all) enricher.Enrich(*gear);
    // Level and experience are compared the other way round, so they fall while ids rise: level 3
    // comes before level 2, and of two equal pieces the smaller id comes first. That piece then
    // stands for its group in Index.
    std::ranges::sort(all, [](const GearPtr& a, const GearPtr& b) {
        return std::tuple(b->Level(), b->Exp(), std::string_view(a->Id())) <
               std::tuple(a->Level(), a->Exp(), std::string_view(b->Id()));
    });
    Index();
}

void MetagameGearCache::Index() {
    gears_.clear();
    unequipped_.clear();
    byHero_.clear();
    bySlotType_.clear();
    byHeroType_.clear();

    std::unordered_map<std::string, Gear*> groups;
    for (const GearPtr& gear : wardrobe_.Gears()) {
        if (!gear->IsInContent()) continue;
        if (!gear->IsEquipped()) {
            // Three loose pieces with one GroupKey give a single entry with amount 3, and the
            // other two appear in no list. Worn pieces stay single, as each belongs to its wearer.
            const auto [group, isFirst] = groups.try_emplace(gear->GroupKey(), gear.get());
            if (!isFirst) {
                group->second->SetAmount(group->second->Amount() + 1);
                continue;
            }
        }
        // Pieces keep their amount between refreshes, so without this the counts would grow each
        // time.
        gear->SetAmount(1);
        gears_.push_back(gear);
    }
    // Sorted before the lists below are filled, so each of them runs from the strongest piece to
    // the weakest.
    std::ranges::sort(gears_, [](const GearPtr& a, const GearPtr& b) {
        return std::tuple(b->Power(), b->Exp(), std::string_view(a->Id())) <
               std::tuple(a->Power(), a->Exp(), std::string_view(b->Id()));
    });
    for (const GearPtr& gear : gears_) {
        if (gear->IsEquipped()) {
            byHero_[gear->HeroId()].push_back(gear);
            continue;
        }
        unequipped_.push_back(gear);
        bySlotType_[gear->SlotType()].push_back(gear);
        byHeroType_[gear->HeroType()].push_back(gear);
    }
}

GearPtr MetagameGearCache::OptEquipGear(const std::string& heroId, std::string_view gearId) {
    const GearPtr gear = wardrobe_.Equip(CurrentId(heroId), CurrentId(gearId));
    // A change of wearer can alter the faction bonus and the groups, so all lists are rebuilt.
    if (gear) ForceRefreshGearsCache();
    return gear;
}

bool MetagameGearCache::OptRemoveGear(std::string_view gearId) {
    if (!wardrobe_.Remove(CurrentId(gearId))) return false;
    ForceRefreshGearsCache();
    return true;
}

GearList MetagameGearCache::OptEquipAllGears(const Hero& hero) {
    GearList putOn = wardrobe_.EquipAll(hero.Id());
    if (!putOn.empty()) ForceRefreshGearsCache();
    return putOn;
}

bool MetagameGearCache::OptRemoveAllGears(const std::string& heroId) {
    return !OptHeroReset(heroId).empty();
}

std::optional<Wardrobe::Enhancement> MetagameGearCache::PlanEnhancement(const EnhanceGearInfo& info) const {
    EnhanceGearInfo current = info;
    // The plan needs the id the piece has now; the caller's info stays as it was.
    current.GearId = CurrentId(info.GearId);
    return wardrobe_.PlanEnhancement(current);
}

void MetagameGearCache::OptEnhanceGear(const Wardrobe::Enhancement& enhancement) {
    wardrobe_.Enhance(enhancement);
    ForceRefreshGearsCache();
}

GearList MetagameGearCache::OptHeroRetire(const std::vector<std::string>& heroIds) {
    GearList removed;
    for (const std::string& heroId : heroIds)
        std::ranges::move(wardrobe_.RemoveAll(CurrentId(heroId)), std::back_inserter(removed));
    // One refresh serves all the heroes, and none is done when nothing came off.
    if (!removed.empty()) ForceRefreshGearsCache();
    return removed;
}

}  // namespace metagame
