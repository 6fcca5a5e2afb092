/*
 * Moves pieces between heroes and uses them up to enhance others, all on one list of shared
 * pieces. Who wears a piece is kept in the piece itself, so finding one means searching the list.
 * Heroes are known only through findWearer_, which gives their faction and type. Enhancing takes
 * two steps: PlanEnhancement works out the result without changing anything, and Enhance then
 * carries out that plan.
 */
#include "metagame/heroes/gear/wardrobe.h"

#include <algorithm>
#include <tuple>
#include <unordered_set>

#include "metagame/economy/currencies/currencies.h"
#include "metagame/heroes/gear/gears.h"

namespace metagame {

GearPtr FindGearToEquip(const GearList& candidates, std::string_view heroFaction, const Gear* worn,
                        std::int32_t percentFactionBonus) {
    GearPtr best;
    std::int32_t bestPower = 0;
    for (const GearPtr& gear : candidates) {
        const std::int32_t power = gear->PowerForHero(heroFaction, percentFactionBonus);
        // On equal power the smaller id wins, so the choice doesn't depend on the order of the
        // list.
        if (best && (power < bestPower || (power == bestPower && gear->Id() > best->Id()))) continue;
        best = gear;
        bestPower = power;
    }
    // The new piece has to be strictly stronger. With candidates "a" and "b" both at 120, a worn
    // piece of 110 gives "a", but one of 120 gives null.
    return best && (!worn || worn->Power() < bestPower) ? best : nullptr;
}

GearPtr Wardrobe::Find(std::string_view gearId) const {
    const auto found = std::ranges::find_if(gears_, [&](const GearPtr& gear) { return gear->Id() == gearId; });
    return found == gears_.end() ? nullptr : *found;
}

GearPtr Wardrobe::FindWorn(std::string_view heroId, std::string_view slot) const {
    const auto found = std::ranges::find_if(
        gears_, [&](const GearPtr& gear) { return gear->HeroId() == heroId && gear->Slot() == slot; });
    // An empty id names no hero; without this check it could match a piece whose hero id is empty.
    return heroId.empty() || found == gears_.end() ? nullptr : *found;
}

void Wardrobe::RemoveExpired(std::int64_t now) {
    // A trial that ends exactly now is over already.
    std::erase_if(gears_, [now](const GearPtr& gear) { return gear->IsTrial() && gear->UnixExpiresAt() <= now; });
}

GearPtr Wardrobe::Equip(const std::string& heroId, std::string_view gearId) {
    const std::optional<Wearer> hero = findWearer_(heroId);
    const GearPtr gear = Find(gearId);
    // A piece that the hero wears already counts as refused, since nothing would change.
    if (!hero || !gear || gear->IsTrial() || gear->HeroType() != hero->HeroType || gear->HeroId() == heroId)
        return nullptr;

    // The exchange comes before gear->PutOn, which overwrites who wore the new piece. If A wears 1
    // and B wears 2, giving 2 to A gives 1 to B. When nobody wore the new piece, the old one is
    // just taken off.
    if (const GearPtr old = FindWorn(heroId, gear->Slot())) {
        const std::optional<Wearer> other = gear->IsEquipped() ? findWearer_(gear->HeroId()) : std::nullopt;
        old->TakeOff();
        if (other) {
            old->PutOn(gear->HeroId(), other->Faction);
            old->SetHero(gear->Hero());
        }
    }
    gear->PutOn(heroId, hero->Faction);
    return gear;
}

GearList Wardrobe::EquipAll(const std::string& heroId) {
    GearList putOn;
    const std::optional<Wearer> hero = findWearer_(heroId);
    if (!hero) return putOn;
    for (const std::string_view slot : Gears::Slots) {
        GearList candidates;
        for (const GearPtr& gear : gears_) {
            // Only pieces that nobody wears are considered, so unlike in Equip no other hero loses
            // gear.
            if (!gear->IsEquipped() && gear->Slot() == slot && gear->HeroType() == hero->HeroType) {
                candidates.push_back(gear);
            }
        }
        const GearPtr worn = FindWorn(heroId, slot);
        const GearPtr best = FindGearToEquip(candidates, hero->Faction, worn.get(), config_.PercentFactionBonus);
        if (!best) continue;
        if (worn) worn->TakeOff();
        best->PutOn(heroId, hero->Faction);
        putOn.push_back(best);
    }
    return putOn;
}

bool Wardrobe::Remove(std::string_view gearId) {
    const GearPtr gear = Find(gearId);
    if (!gear || !gear->IsEquipped() || gear->IsTrial()) return false;
    gear->TakeOff();
    return true;
}

GearList Wardrobe::RemoveAll(std::string_view heroId) {
    GearList removed;
    if (heroId.empty()) return removed;
    for (const GearPtr& gear : gears_) {
        if (gear->HeroId() != heroId) continue;
        gear->TakeOff();
        removed.push_back(gear);
    }
    return removed;
}

std::optional<Wardrobe::Enhancement> Wardrobe::PlanEnhancement(const EnhanceGearInfo& info) const {
    Enhancement plan;
    plan.Target = Find(info.GearId);
    if (!plan.Target || plan.Target->IsTrial()) return std::nullopt;

    std::int64_t points = 0;
    for (const Currency& token : info.TokenCurrencies) {
        points += config_.GetTokenEnhancementPoints(token.Type()) * token.Amount();
    }
    // A copy, because the amounts are counted down below as pieces are picked.
    auto amounts = info.MapGearGroupKeyToAmount;
    std::int64_t wanted = 0;
    for (const auto& [key, amount] : amounts) wanted += amount;
    if (wanted <= 0 && info.TokenCurrencies.empty()) return std::nullopt;

    // Among other pieces that are alike, those of the smallest ids go first.
    std::vector<std::tuple<std::string, bool, std::string_view, GearPtr>> candidates;
    for (const GearPtr& gear : gears_) {
        if (!gear->IsEquipped() && !gear->IsTrial() && gear != plan.Target)
            candidates.emplace_back(gear->GroupKey(), !info.GearIds.contains(gear->Id()), gear->Id(), gear);
    }
    // Sorts by group key, then pieces named in GearIds, as false comes before true, then id. For
    // like pieces a, b and c with c named and an amount of 2, c and a are used up.
    std::ranges::sort(candidates);
    for (const auto& [key, isOther, id, gear] : candidates) {
        if (wanted <= 0) break;
        std::int32_t* amount = amounts.Find(key);
        if (!amount || *amount <= 0) continue;
        // A piece gives the points of its tier and also the experience put into it before.
        points += config_.GetEnhancementPoints(gear->Tier()) + gear->Exp();
        plan.Consumed.push_back(gear);
        --*amount;
        --wanted;
    }
    // Fewer pieces were found than asked for, so there is no plan at all rather than a smaller
    // one.
    if (wanted > 0) return std::nullopt;

    // Never negative, even when the target has more experience than the maximum.
    const std::int64_t room = std::max(0, config_.GetMaxExp(plan.Target->Tier()) - plan.Target->Exp());
    plan.Exp = static_cast<std::int32_t>(std::min(points, room));
    std::int64_t excess = points - plan.Exp;
    // Rare tokens are paid back first, then common ones from what is left. If they were worth 50
    // and 10, an excess of 175 would give 3 rare and 2 common, and the last 5 points would be
    // lost. Tokens worth nothing are skipped, which also avoids dividing by zero.
    for (const std::string_view type : {Currencies::RareEnhancementToken, Currencies::CommonEnhancementToken}) {
        const std::int32_t tokenPoints = config_.GetTokenEnhancementPoints(type);
        if (tokenPoints <= 0 || excess < tokenPoints) continue;
        plan.Refund.emplace_back(std::string(type), excess / tokenPoints);
        excess %= tokenPoints;
    }
    return plan;
}

void Wardrobe::Enhance(const Enhancement& enhancement) {
    enhancement.Target->SetExp(enhancement.Target->Exp() + enhancement.Exp);
    // Pieces are compared by pointer, so the plan has to come from this same wardrobe.
    const std::unordered_set<GearPtr> consumed(enhancement.Consumed.begin(), enhancement.Consumed.end());
    std::erase_if(gears_, [&](const GearPtr& gear) { return consumed.contains(gear); });
}

}  // namespace metagame
