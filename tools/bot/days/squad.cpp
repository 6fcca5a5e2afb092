/*
 * Decides who is worth the club's means, and sets up the decks. SortHeroes defines the order,
 * RankHeroes thins it to one copy of each hero, and the first five of that are the team.
 * TrainSquad summons and ascends first, as both can change who belongs to the team, then clears
 * the bench, and spends on levels, shared places and gear after that. The steps work the team out
 * again instead of handing it on, because the ranking moves while they run.
 */
#include "squad.h"

#include <algorithm>
#include <set>
#include <tuple>

#include "../actions/heroes.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/deck/metagame_deck_client.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/gear/metagame_gear_client.h"
#include "metagame/heroes/hero/hero_rules.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "metagame/heroes/resonation/metagame_resonation_cache.h"
#include "metagame/heroes/resonation/metagame_resonation_client.h"
#include "metagame/heroes/summon/summon_result.h"
#include "metagame/social/pvp/pvp_modes.h"

namespace bot {

using metagame::Hero;
using metagame::HeroList;
using metagame::HeroPtr;

namespace {

// Size of a deck as well as of the trained team; LineUp cuts the ranking into slices of this
// length.
constexpr std::size_t TeamSize = 5;
// Diamonds that are kept for fast rewards, resets and places.
constexpr std::int64_t Savings = 200;

HeroList SortHeroes(const Visit& visit) {
    HeroList heroes = visit->HeroCache().GetAllNotTrialHeroes();
    // Compared from left to right, the greatest first: a hero of tier 4 and level 1 stands before
    // one of tier 3 and level 90. Power decides only between copies that are equal in all the
    // rest.
    std::ranges::sort(heroes, std::greater(), [](const HeroPtr& hero) {
        return std::tuple(hero->TierNum(), hero->BaseLevel(), hero->Rarity(), hero->HeroKey(), hero->Power());
    });
    return heroes;
}

// Shorter than five when the club has fewer different heroes.
HeroList GetTeam(const Visit& visit) {
    HeroList team = RankHeroes(visit);
    team.resize(std::min(team.size(), TeamSize));
    return team;
}

// Compares ids, so a second copy of a hero in the team doesn't count as a member.
bool IsAmong(const Hero& hero, const HeroList& heroes) {
    return std::ranges::count(heroes, hero.Id(), &Hero::Id) > 0;
}

// Nobody gives up a hero of the team, or an elite one where any would do.
bool AscendOne(Visit& visit) {
    const HeroList heroes = SortHeroes(visit);
    // Both lists are snapshots that an ascension makes stale. That is why the method returns after
    // a single one and TrainSquad calls it again.
    const HeroList team = GetTeam(visit);
    for (const HeroPtr& hero : heroes) {
        if (!hero->CanAscend()) continue;
        std::vector<std::string> group = {hero->Id()};
        // From the back, so the weakest are given up first.
        for (auto other = heroes.rbegin(); other != heroes.rend(); ++other) {
            // Rarity 3 and above is given up only for another copy of the same hero.
            const bool isSpare =
                !IsAmong(**other, team) && ((*other)->Rarity() < 3 || (*other)->HeroKey() == hero->HeroKey());
            if (*other == hero || !isSpare || !metagame::CanConsume(*hero, **other)) continue;
            group.push_back((*other)->Id());
            // The group includes the hero that ascends: with a NextAmount of 2 it has to grow to
            // three before the request is sent. A hero that finds too few is passed over.
            if (std::ssize(group) <= hero->TierConfig()->NextAmount) continue;
            visit->HeroClient().Ascend(group, {}, (*visit).Failure());
            visit.Settle();
            return true;
        }
    }
    return false;
}

// How many of a summon the player would ask for now: diamonds go into tens only.
std::int32_t CountSummons(const Visit& visit, const std::string& type,
                          const metagame::MetagameHeroConfig::SummonConfig& summon) {
    const auto& currencies = visit->CurrenciesCache();
    const std::int64_t owned = currencies.GetCurrencyAmount(summon.Cost.Currency);
    // With a cost of 1, a stock of 25 gives a summon of ten, and a stock of 7 a single one.
    if (owned >= summon.Cost.Amount) return owned >= 10 * summon.Cost.Amount ? 10 : 1;
    // The savings have to remain: if the ten cost 3000, it takes 3200 in hand.
    if (type == "basic") return currencies.Hard() >= summon.GetCost(10, owned).Amount() + Savings ? 10 : 0;
    return type.starts_with("elite_choice") && currencies.HasEnoughCurrency(summon.GetCost(1, owned)) ? 1 : 0;
}

void Summon(Visit& visit) {
    if (!visit->FeatureFlagCache().IsSummonUnlocked()) return;
    if (!visit->PlayerCache().AutoRetire()) visit.Do("let common heroes retire at once, or not");
    for (const auto& [type, summon] : visit->ConfigCache().HeroConfig().Summons) {
        // Some summons stay closed until enough basic ones were made.
        if (summon.SummonsToUnlock > visit->PlayerCache().GetSummonCountForType("basic")) continue;
        while (const std::int32_t amount = CountSummons(visit, type, summon)) {
            // Counts the heroes still to come: 95 heroes and a summon of ten don't fit into 100
            // places.
            const auto isFull = [&] {
                return std::ssize(visit->HeroCache().GetAllHeroes()) + amount >
                       visit->CurrenciesCache().TotalHeroSlots();
            };
            while (isFull() && visit.Do("buy places for heroes")) {
            }
            // Buying places may have used up what the summon needs, so the amount is worked out
            // again, and a different one ends this type.
            if (isFull() || CountSummons(visit, type, summon) != amount) break;
            visit->HeroClient().SimpleSummon(type, amount, {}, (*visit).Failure());
            // Any note ends this type as well, so that a refused summon isn't asked for again and
            // again.
            if (!visit.Settle().empty()) break;
        }
    }
}

// Who has left the team gives back levels and gear, and shares the team's level as long as there are places.
void TendBench(Visit& visit) {
    const HeroList team = GetTeam(visit);
    const auto resetCost =
        visit->ConfigCache().HeroConfig().Reset.GetCostForStageId(visit->PlayerCache().CampaignStageId());
    // Goes through the full list, not the ranking, so that spare copies of a hero are tended too.
    for (const HeroPtr& hero : SortHeroes(visit)) {
        if (IsAmong(*hero, team)) {
            // A member of the team is trained on its own levels, so it leaves the shared level.
            if (hero->IsResonated()) visit->ResonationClient().SetHeroToNotResonated(hero->Id());
            continue;
        }
        // Gear that comes off here is free for Equip, which runs later.
        if (std::ranges::any_of(hero->Gears().GearsList(), [](const auto& gear) { return gear != nullptr; })) {
            visit->GearClient().RemoveAllGears(hero->Id(), {}, (*visit).Failure());
        }
        if (hero->CanReset() && visit->FeatureFlagCache().IsResetHeroEnabled() &&
            visit->CurrenciesCache().HasEnoughCurrency(resetCost)) {
            visit->HeroClient().Reset(hero->Id(), {}, (*visit).Failure());
        }
    }
    visit.Settle();
}

void Resonate(Visit& visit) {
    if (!visit->FeatureFlagCache().CheckStage(metagame::FeatureFlag::ResonatingCrystal)) return;
    const auto price = visit->ConfigCache().ResonationConfig().GetUnlockSlotCost(visit->ResonationCache().Capacity());
    // One place at most is bought in each call.
    if (visit->CurrenciesCache().HasEnoughCurrency(price)) visit->ResonationClient().UnlockSlot(1);
    const HeroList heroes = RankHeroes(visit);
    // Starts behind the team; the ranking holds each hero once, so two copies don't take two
    // places.
    for (std::size_t i = TeamSize; i < heroes.size(); ++i) {
        // Nothing is sent when there is no place.
        if (!heroes[i]->IsResonated()) visit->ResonationClient().SetHeroToResonated(heroes[i]->Id());
    }
    visit.Settle();
}

// The lowest first.
void LevelUp(Visit& visit) {
    while (true) {
        // Ranked again for each level, since a level can change the order. Levels 10, 12 and 15
        // become 11, 12 and 15, then 12, 12 and 15.
        HeroList team = GetTeam(visit);
        // Whoever can't rise is left out, so the next lowest gets the turn, and the loop ends when
        // nobody is left.
        std::erase_if(team, [&](const HeroPtr& hero) { return !CanLevelUp(*visit, *hero); });
        if (team.empty()) return;
        const HeroPtr hero = std::ranges::min(team, {}, &Hero::BaseLevel);
        visit->HeroClient().LevelUp(hero->Id(), hero->BaseLevel(), hero->BaseLevel() + 1);
        visit.Settle();
    }
}

void Equip(Visit& visit) {
    for (const HeroPtr& hero : GetTeam(visit)) visit->GearClient().EquipAllGears(hero->Id(), {}, (*visit).Failure());
    visit.Settle();
}

}  // namespace

HeroList RankHeroes(const Visit& visit, std::string_view faction) {
    HeroList heroes = SortHeroes(visit);
    std::set<std::string> seen;
    // The first copy met stays, which is the best one thanks to the sorting. Heroes of another
    // faction drop out before their key is stored.
    std::erase_if(heroes, [&](const HeroPtr& hero) {
        return (!faction.empty() && hero->Faction() != faction) || !seen.insert(hero->HeroKey()).second;
    });
    return heroes;
}

void TrainSquad(Visit& visit) {
    Summon(visit);
    while (visit->FeatureFlagCache().IsGymEnabled() && AscendOne(visit)) {
    }
    TendBench(visit);
    // The tutorial shows how after the third battle.
    if (visit->PlayerCache().CampaignStageId() > 3) LevelUp(visit);
    Resonate(visit);
    Equip(visit);
}

bool LineUp(Visit& visit, battle::MatchType mode, std::string_view faction) {
    const HeroList heroes = RankHeroes(visit, faction);
    std::vector<metagame::SetDeckInfo> decks;
    // In a mode with three battles the teams take ranks 1 to 5, 6 to 10 and 11 to 15. A team
    // without a single hero makes the whole line-up fail before anything is sent.
    for (std::int32_t team = 0; team < metagame::GetPvPTeamCount(mode); ++team) {
        const std::size_t first = static_cast<std::size_t>(team) * TeamSize;
        if (first >= heroes.size()) return false;
        std::vector<std::string> ids;
        for (std::size_t i = first; i < std::min(first + TeamSize, heroes.size()); ++i) {
            // From the front to just behind the last one, so any order can come about.
            const auto place = (*visit).Between<std::ptrdiff_t>(0, std::ssize(ids));
            ids.insert(ids.begin() + place, heroes[i]->Id());
        }
        // An incomplete team is filled up with empty places at the end.
        ids.resize(TeamSize, std::string(metagame::EmptyId));
        decks.push_back({team, ids});
    }
    visit->DeckClient().SetMultipleDecks(mode, decks, {}, (*visit).Failure());
    visit.Settle();
    return true;
}

}  // namespace bot
