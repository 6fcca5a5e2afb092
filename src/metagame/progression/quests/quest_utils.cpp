/*
 * Turns lists of heroes into quest steps with amounts and hands them to the quest cache. The Get
 * functions only count; the public Notify functions pass their result through the local Notify,
 * which rewrites the pairs as Quest::Step. Steps with nothing to count are left out, so the list
 * can be empty.
 */
#include "metagame/progression/quests/quest_utils.h"

#include <algorithm>
#include <array>

#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/hero/hero.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/progression/quests/quests.h"

namespace metagame {

namespace {

void Notify(const MetagameProvider& provider, const QuestUtils::Steps& steps) {
    std::vector<Quest::Step> notified;
    for (const auto& [id, amount] : steps) notified.push_back({id, amount});
    provider.QuestCache().OptNotifySteps(notified);
}

}  // namespace

// Gives one weighted total and a plain count per faction. With isEliteOrHigher, a fire hero of
// tier E and an ice hero one tier above weigh 1 + 2 = 3, and fire and ice count 1 each. Without
// it, only the first hero counts.
QuestUtils::Steps QuestUtils::GetAcquireEliteHeroSteps(const HeroList& heroes, bool isEliteOrHigher) {
    std::int64_t weight = 0;
    std::array<std::pair<std::string, std::int64_t>, 4> factions = {
        {{"electro", 0}, {"fire", 0}, {"ice", 0}, {"nature", 0}}};
    for (const HeroPtr& hero : heroes) {
        if (!hero || hero->IsTrial()) continue;
        if (isEliteOrHigher ? hero->Tier() < TierType::E : hero->Tier() != TierType::E) continue;
        weight += Quests::Helper::GetAcquireEliteHeroForTier(hero->Tier());
        // A hero of a faction not listed above adds to the weight but to no count.
        for (auto& [faction, count] : factions) count += hero->Faction() == faction ? 1 : 0;
    }
    Steps steps;
    if (weight > 0) steps.emplace_back("acquire_elite_hero", weight);
    for (const auto& [faction, count] : factions) {
        if (count > 0) steps.emplace_back("aquire_elite_or_higher_" + faction + "_heroes", count);
    }
    return steps;
}

QuestUtils::Steps QuestUtils::GetUseClassHeroesSteps(const std::vector<std::string>& classes) {
    Steps steps;
    for (const std::string heroClass : {"barbarian", "controller", "hunter", "sorcerer", "support"}) {
        // The amount stays 1 however many share the class: three hunters and two supports give two
        // steps of 1.
        if (std::ranges::count(classes, heroClass) >= 2)
            steps.emplace_back("use_" + heroClass + "_heroes_to_win_matches", 1);
    }
    return steps;
}

void QuestUtils::NotifyAcquireEliteHero(const MetagameProvider& provider, const HeroList& heroes,
                                        bool isEliteOrHigher) {
    Notify(provider, GetAcquireEliteHeroSteps(heroes, isEliteOrHigher));
}

void QuestUtils::NotifyUseClassHeroesToWinMatches(const MetagameProvider& provider, const HeroList& heroes) {
    std::vector<std::string> classes;
    for (const HeroPtr& hero : heroes) {
        if (hero) classes.push_back(hero->Class());
    }
    Notify(provider, GetUseClassHeroesSteps(classes));
}

}  // namespace metagame
