/*
 * Turns groups of hero ids into risen heroes, for one group or for many in a request. Both routes
 * hand their groups to Ascend, which checks each group, collects what the consumed heroes cost,
 * passes on their deck places and only then removes them and raises the tiers. A Roster holds the
 * heroes and gear meanwhile and writes them back near the end, while decks are changed in the
 * state directly. Rewards and quest steps come after that write.
 */
#include <algorithm>
#include <iterator>
#include <set>

#include "metagame/economy/seasons/season_kinds.h"
#include "metagame/heroes/deck/deck.h"
#include "metagame/heroes/hero/hero_rules.h"
#include "protocol/ascend.pb.h"
#include "protocol/ascend_multiple.pb.h"
#include "protocol/routes/hero.h"
#include "server/handlers/economy/balances.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/economy/pockets.h"
#include "server/handlers/hero/roster.h"
#include "server/handlers/portrait/portraits.h"
#include "server/handlers/quests/quest_steps.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using metagame::HeroList;

namespace {

// The first hero of each group rises a tier and consumes the others. Returns those that rose.
HeroList Ascend(RouteContext& context, const std::vector<std::vector<std::string>>& groups) {
    const auto& config = Config<metagame::MetagameHeroConfig>(context);
    Roster roster(context);
    HeroList risen;
    std::vector<std::string> consumed;
    std::vector<metagame::Currency> cashBack;
    std::set<std::string> seen;
    std::vector<metagame::DeckPlace> places;
    // The places point at the id strings inside the state's own decks, so what is changed through
    // them needs no saving. No deck or id may be added or removed while they are in use, or the
    // pointers go stale.
    for (protos::DataDeck& deck : *context.State().mutable_datadecks()) {
        for (std::string& heroId : *deck.mutable_heroids()) places.push_back({deck.deckkey(), deck.deckid(), &heroId});
    }
    for (const std::vector<std::string>& group : groups) {
        Require(!group.empty(), "Nobody to ascend");
        metagame::Hero& hero = roster.GetHero(group.front());
        const auto* rarity = config.GetRarityConfig(hero.Rarity());
        // The hero that rises is counted in the group: with a NextAmount of 2 the group must have
        // 3 ids, the first to rise and two to be consumed.
        Require(rarity && hero.Tier() < rarity->LastTier && hero.TierConfig()->NextAmount > 0 &&
                    std::ssize(group) == hero.TierConfig()->NextAmount + 1,
                "The hero can't ascend like this");
        // The set spans all groups, so a hero consumed in one can't rise or be consumed in
        // another, nor be fed to itself.
        for (const std::string& heroId : group)
            Require(seen.insert(heroId).second, "A hero can't ascend twice at once");
        const std::vector<std::string> others(group.begin() + 1, group.end());
        for (const std::string& heroId : others) {
            metagame::Hero& other = roster.GetHero(heroId);
            Require(metagame::CanConsume(hero, other), "The hero can't consume that one");
            // The cash back depends on the level, so it is worked out before the level is set to
            // 1.
            std::ranges::copy(metagame::GetCashBackFromHeroSpentPerCurrency(config, other.BaseLevel()),
                              std::back_inserter(cashBack));
            roster.Wardrobe().RemoveAll(heroId);
            other.SetBaseLevel(1);
            consumed.push_back(heroId);
        }
        // The consumed heroes are still in the roster here, and they stay until every group has
        // passed its checks.
        metagame::TakeOverPlaces(places, hero, others, roster.Heroes());
        risen.push_back(hero.shared_from_this());
    }
    for (const metagame::Currency& currency : metagame::MergeCurrencies(cashBack)) Earn(context, currency);
    roster.RemoveHeroes(consumed);
    std::vector<metagame::Reward> growth;
    for (const auto& hero : risen) {
        // The tier goes up by one before the reward is made, so the growth reward carries the new
        // tier's number.
        hero->SetTier(static_cast<metagame::TierType>(hero->TierNum() + 1));
        growth.emplace_back(metagame::Categories::SeasonMax,
                            metagame::SeasonKinds::GetSeasonHeroGrowthBundleRewardKeyForHero(hero->HeroKey()),
                            hero->TierNum());
        RaisePortrait(context, *hero);
    }
    roster.UpdateResonatedLevel();
    // Save rewrites the state's heroes and gear from the roster, so rewards are granted after it:
    // a hero or gear added to the state earlier would be wiped.
    roster.Save();
    GrantRewards(context, growth);
    NotifyQuestStep(context, "ascend_hero", std::ssize(groups));
    NotifyQuestSteps(context, metagame::QuestUtils::GetAcquireEliteHeroSteps(risen, false));
    return risen;
}

}  // namespace

const Serve<routes::HeroAscend> ascend([](RouteContext& context, const protos::AscendArgs& args) {
    // One group gives one risen hero, so the list has a front.
    protos::AscendResponse answer;
    *answer.mutable_hero() = Ascend(context, {{args.heroids().begin(), args.heroids().end()}}).front()->ToProto();
    *answer.mutable_pockets() = GetPockets(context);
    return answer;
});

const Serve<routes::HeroAscendMultiple> ascendMultiple([](RouteContext& context,
                                                          const protos::AscendMultipleArgs& args) {
    std::vector<std::vector<std::string>> groups;
    for (const auto& group : args.heroidslist()) {
        groups.emplace_back(group.heroids().begin(), group.heroids().end());
    }
    protos::AscendMultipleResponse answer;
    for (const auto& hero : Ascend(context, groups)) *answer.add_heroes() = hero->ToProto();
    *answer.mutable_pockets() = GetPockets(context);
    return answer;
});

}  // namespace server
