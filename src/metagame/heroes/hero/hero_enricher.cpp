/*
 * Fills in what a hero derives from the configurations. EnrichHero comes first, since it sets
 * level, metadata, figures and skills; ascension and team bonus read the level or faction it
 * leaves behind, and gear is added on top as flat figures. AscensionPool counts candidates by hero
 * and by faction once, so that many heroes can be checked without walking the whole list for each.
 * PlayerHeroEnricher runs these steps in order for the player's heroes, with the resonating level,
 * gear and seen portraits taken from the caches.
 */
#include "metagame/heroes/hero/hero_enricher.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/core/numbers.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "metagame/heroes/resonation/metagame_resonation_cache.h"

namespace metagame {

// The pool keeps raw pointers to the heroes and views of their ids and keys, as well as of
// factions in the configuration. Heroes and configuration must therefore outlive it, and ids and
// tiers must not change while it is in use, or the counts no longer fit.
AscensionPool::AscensionPool(const HeroList& heroes, const MetagameHeroConfig& config) {
    byId_.reserve(heroes.size());
    for (const HeroPtr& hero : heroes) {
        if (hero->IsTrial()) continue;
        // The heroes may not be enriched yet.
        const std::string& faction = config.GetHeroInfo(hero->HeroKey(), "HeroEnricher").Metadata.Faction;
        // A second hero with the same id isn't counted again.
        if (!byId_.try_emplace(hero->Id(), Entry{hero.get(), faction}).second) continue;
        for (Counts* counts : {&byHeroKey_[hero->HeroKey()], &byFaction_[faction]}) {
            ++counts->All;
            // Throws std::out_of_range for a tier beyond the 16 that ByTier has room for.
            ++counts->ByTier.at(static_cast<std::size_t>(hero->Tier()));
        }
    }
}

// Picks the group by rule, takes its count and leaves out the hero itself. If the pool holds three
// copies at the wanted tier, the hero among them, 3 - 1 = 2 remain, which is enough for a
// NextAmount of 2 but not of 3.
bool AscensionPool::HasEnoughFor(const Hero& hero, const MetagameHeroConfig::TierConfig& tier,
                                 std::string_view faction) const {
    const bool sameHero = tier.NextRule == "same";
    // The rule "any" means any hero of the faction, but still at tier NextReq. It is the rules
    // other than "same" and "any" that accept every tier. CanConsume has to read the rules the
    // same way.
    const bool anyTier = !sameHero && tier.NextRule != "any";
    const auto& groups = sameHero ? byHeroKey_ : byFaction_;
    const auto group = groups.find(sameHero ? std::string_view(hero.HeroKey()) : faction);
    std::int32_t candidates = 0;
    if (group != groups.end()) {
        const auto wanted = static_cast<std::size_t>(tier.NextReq);
        candidates = anyTier ? group->second.All : group->second.ByTier.at(wanted);
        // A hero doesn't consume itself.
        const auto self = byId_.find(hero.Id());
        // The hero is subtracted only if it was counted in this very group. The pool's own entry
        // decides about the tier, since the hero passed in may be a copy with another one; a hero
        // that isn't in the pool, such as one on trial, takes nothing off.
        if (self != byId_.end() && (anyTier || self->second.Hero->Tier() == tier.NextReq) &&
            (sameHero ? self->second.Hero->HeroKey() == hero.HeroKey() : self->second.Faction == faction)) {
            --candidates;
        }
    }
    return candidates >= tier.NextAmount;
}

const MetagameHeroConfig::TierConfig& HeroEnricher::GetTier(TierType tier, std::string_view faction) const {
    if (const auto* config = heroes_.GetTierConfig(tier, faction)) return *config;
    throw std::out_of_range("There is no tier " + base::ToText(tier) + " for heroes of faction " +
                            std::string(faction));
}

const MetagameHeroConfig::RarityConfig& HeroEnricher::GetRarity(std::int32_t rarity) const {
    if (const auto* config = heroes_.GetRarityConfig(rarity)) return *config;
    throw std::out_of_range("There is no rarity " + std::to_string(rarity));
}

std::int32_t HeroEnricher::GetDiceRollFactor(const MetagameHeroConfig::TierConfig& tier, std::int32_t level) const {
    // With AscMult 1.5, a level multiplier of 7 and AscAddMult 2, 1.5 * 7 + 2 = 12.5 gives 12. A
    // level outside LevelMult throws.
    return engine::ToInt32(
        std::floor(tier.AscMult * heroes_.LevelMult.at(static_cast<std::size_t>(level)) + tier.AscAddMult));
}

void HeroEnricher::EnrichHero(Hero& hero, std::int32_t resonatingLevel) const {
    const auto& info = heroes_.GetHeroInfo(hero.HeroKey(), "HeroEnricher");
    const HeroMetadata& metadata = info.Metadata;
    const auto& tier = GetTier(hero.Tier(), metadata.Faction);

    hero.level_ = hero.BaseLevel();
    if (hero.IsResonated()) {
        // The cap is the highest level of the last tier that the rarity can reach, not of the
        // hero's present tier: with a cap of 200, a resonating level of 240 gives 200 and one of
        // 150 gives 150.
        hero.level_ =
            std::min(GetTier(GetRarity(metadata.Rarity).LastTier, metadata.Faction).MaxLevel, resonatingLevel);
    }
    // Compared by address: while the hero still points to this entry, its Stats are already the
    // right ones and stay as they are.
    if (hero.metadata_.get() != &metadata) {
        std::shared_ptr<const void> owner;
        // The fallback isn't an entry of Heroes, so there is nothing to share; the hero then
        // points to it without owning anything.
        if (&info != &MetagameHeroConfig::HeroItemInfo::Fallback()) owner = heroes_.Heroes.Share(info);
        // Shares ownership of the whole entry while pointing at the metadata inside it.
        hero.metadata_ = {owner, &metadata};
        hero.attributes_.Stats = {};
        // Copies as many figures as both sides have; the rest stay at the zeros set just before.
        std::copy_n(metadata.Stats.begin(), std::min(metadata.Stats.size(), hero.attributes_.Stats.size()),
                    hero.attributes_.Stats.begin());
    }
    hero.attributes_.DiceRollFactor = GetDiceRollFactor(tier, hero.level_);
    // Reads the level and metadata set above, so it can't move ahead of them.
    EnrichSkills(hero);
    hero.tierConfig_ = tier;
}

void HeroEnricher::EnrichSkills(Hero& hero) const {
    const HeroMetadata& metadata = hero.Metadata();
    std::vector<MetagameSkill>& skills = hero.attributes_.Skills;
    skills.resize(metadata.Skills.size());
    for (std::size_t slot = 0; slot < skills.size(); ++slot) {
        // The hero levels at which this skill rises, one for each skill level.
        const std::vector<std::int32_t>& levels = heroes_.GetSkillUnlockLevels(slot, metadata.Rarity);
        MetagameSkill& skill = skills[slot];
        skill.Id = metadata.Skills[slot];
        skill.Level = heroes_.GetSkillLevel(slot, hero.Level(), metadata.Rarity);
        skill.MaxLevel = static_cast<std::int32_t>(levels.size());
        // Skill levels count from 1, so the current one is also the index of the next step: with
        // levels 1, 21 and 41, skill level 1 points to 21, and skill level 3 is the highest and
        // gives -1.
        skill.NextUpgradeHeroLevel = skill.Level < skill.MaxLevel ? levels[static_cast<std::size_t>(skill.Level)] : -1;
        skill.UnlockLevel = levels.at(0);
        // The place in the metadata's list decides the kind of skill, so its order matters.
        skill.IsUltimate = slot == 0;
        skill.IsAutoAttack = slot == 1;
        skill.Slot = static_cast<std::int32_t>(slot);
    }
}

// Needs the level from EnrichHero. The maximum level is that of the present tier, which a
// resonated hero can exceed, hence the comparison with >=.
void HeroEnricher::EnrichHeroAscension(Hero& hero, const AscensionPool& pool) const {
    const HeroMetadata& metadata = heroes_.GetHeroInfo(hero.HeroKey(), "HeroEnricher").Metadata;
    const auto& tier = GetTier(hero.Tier(), metadata.Faction);
    hero.isMaxLevel_ = hero.Level() >= tier.MaxLevel;
    hero.isMaxTier_ = hero.Tier() >= GetRarity(metadata.Rarity).LastTier;
    hero.canAscend_ = !hero.IsTrial() && !hero.isMaxTier_ && pool.HasEnoughFor(hero, tier, metadata.Faction);
}

void HeroEnricher::EnrichHeroWithGears(Hero& hero, const GearList& gears) const {
    // Slots and flat figures start empty, so enriching a hero again doesn't add its gear twice.
    hero.gears_.RemoveAllGears();
    HeroAttributes::StatList& flat = hero.attributes_.FlatStats;
    flat = {};
    const GearEnricher enricher(gears_);
    for (const GearPtr& gear : gears) {
        enricher.Enrich(*gear);
        if (!gear->IsInContent()) continue;
        hero.gears_.EquipGear(gear);
        for (std::size_t stat = 0; stat < gear->Attributes().StatsCount(); ++stat) {
            // Gear uses the same indices as Stats, so StatsCount must stay within the size of
            // StatList.
            flat[stat] += gear->Attributes().GetStat(stat);
        }
    }
}

void HeroEnricher::EnrichEnemy(Hero& hero, std::int32_t resonatingLevel, const GearList& gears) const {
    EnrichHero(hero, resonatingLevel);
    EnrichHeroWithGears(hero, gears);
}

// Factions come from the metadata, so the hero and the members of its team have to be enriched
// before.
void HeroEnricher::EnrichHeroTeamBonus(Hero& hero, const HeroList& team) const {
    std::vector<std::string> factions;
    for (const HeroPtr& member : team) {
        if (member) factions.push_back(member->Faction());
    }
    hero.attributes_.AtkTeamBonus = heroes_.GetTeamBonusAtk(factions);
    hero.attributes_.DefTeamBonus = heroes_.GetTeamBonusDef(factions);
    hero.attributes_.FactionAffinity = heroes_.GetFactionAffinity(hero.Faction());
}

PlayerHeroEnricher::PlayerHeroEnricher(const MetagameProvider& provider)
    : HeroEnricher(provider.ConfigCache().HeroConfig(), provider.ConfigCache().GearConfig()), provider_(provider) {}

void PlayerHeroEnricher::Enrich(Hero& hero, const AscensionPool& pool, bool shouldUpdateIsNew) const {
    EnrichHero(hero, provider_.ResonationCache().Level());
    EnrichHeroAscension(hero, pool);
    EnrichHeroWithGears(hero, provider_.GearCache().GetHeroGears(hero.Id()));
    // Heroes on trial keep the flag they came with.
    if (shouldUpdateIsNew && !hero.IsTrial()) hero.SetIsNew(!provider_.PortraitCache().HasSeenHero(hero.HeroKey()));
}

void PlayerHeroEnricher::Enrich(Hero& hero, bool shouldUpdateIsNew) const {
    // Counts all the player's heroes anew on each call; to enrich many, build one pool and use the
    // other overload.
    Enrich(hero, AscensionPool(provider_.HeroCache().GetAllHeroes(), provider_.ConfigCache().HeroConfig()),
           shouldUpdateIsNew);
}

}  // namespace metagame
