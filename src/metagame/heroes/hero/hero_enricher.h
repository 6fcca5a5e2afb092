#pragma once

#include <array>
#include <cstdint>
#include <string_view>
#include <unordered_map>

#include "metagame/heroes/gear/gear.h"
#include "metagame/heroes/hero/hero.h"

namespace metagame {

class MetagameProvider;

// The heroes that an ascension may consume, counted by all that its rules ask for.
class AscensionPool {
public:
    // Heroes on trial are left out.
    AscensionPool(const HeroList& heroes, const MetagameHeroConfig& config);

    bool HasEnoughFor(const Hero& hero, const MetagameHeroConfig::TierConfig& tier, std::string_view faction) const;

private:
    struct Entry {
        const metagame::Hero* Hero;
        std::string_view Faction;
    };
    struct Counts {
        std::array<std::int32_t, 16> ByTier{};
        std::int32_t All = 0;
    };

    std::unordered_map<std::string_view, Entry> byId_;
    std::unordered_map<std::string_view, Counts> byHeroKey_;
    std::unordered_map<std::string_view, Counts> byFaction_;
};

// Completes heroes from the configurations: figures, skills, what they can become.
class HeroEnricher {
public:
    HeroEnricher(const MetagameHeroConfig& heroes, const MetagameGearConfig& gears) : heroes_(heroes), gears_(gears) {}

    // The level of a resonated hero follows the resonating one, as far as its rarity allows. Heroes that the
    // configuration lacks get one without skills and figures. Throws std::out_of_range where it lacks a tier or a
    // level.
    void EnrichHero(Hero& hero, std::int32_t resonatingLevel) const;
    void EnrichHeroAscension(Hero& hero, const AscensionPool& pool) const;
    // Puts the pieces on, and nothing else.
    void EnrichHeroWithGears(Hero& hero, const GearList& gears) const;
    // A hero of somebody else.
    void EnrichEnemy(Hero& hero, std::int32_t resonatingLevel, const GearList& gears) const;
    void EnrichEnemy(Hero& hero, const GearList& gears) const { EnrichEnemy(hero, hero.BaseLevel(), gears); }
    // For the formation that the hero stands in; its empty places are null.
    void EnrichHeroTeamBonus(Hero& hero, const HeroList& team) const;

    // By how much a level and a tier multiply figures, those of enemies too.
    std::int32_t GetDiceRollFactor(const MetagameHeroConfig::TierConfig& tier, std::int32_t level) const;

private:
    const MetagameHeroConfig::TierConfig& GetTier(TierType tier, std::string_view faction) const;
    const MetagameHeroConfig::RarityConfig& GetRarity(std::int32_t rarity) const;
    void EnrichSkills(Hero& hero) const;

    const MetagameHeroConfig& heroes_;
    const MetagameGearConfig& gears_;
};

// Completes the player's own heroes, or copies of them, with all that the caches know.
class PlayerHeroEnricher : public HeroEnricher {
public:
    explicit PlayerHeroEnricher(const MetagameProvider& provider);

    void Enrich(Hero& hero, const AscensionPool& pool, bool shouldUpdateIsNew) const;
    // Among the heroes that the player has.
    void Enrich(Hero& hero, bool shouldUpdateIsNew = false) const;

private:
    const MetagameProvider& provider_;
};

}  // namespace metagame
