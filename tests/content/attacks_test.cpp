#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "base/json_fill.h"
#include "battle/components/heroes/hero_component.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/events/enemy_events.h"
#include "battle/simulation/events/projectile_events.h"
#include "battle/simulation/match/simulation_data_factory.h"
#include "battle/test_match.h"
#include "content_files.h"
#include "metagame/progression/match/attack_chain_config.h"
#include "metagame/progression/match/attack_pattern_config.h"

// Whoever attacks hits: each hero stands alone before five enemies who don't die.
namespace {

using battle::GameSimulation;
using content::File;
using content::Json;

template <class Config>
Config Read(const std::string& file) {
    Config config;
    base::FillFromJson(config, File(file).dump());
    return config;
}

battle::MatchHero ReadHero(const Json& metadata) {
    static const auto Chains = Read<metagame::AttackChainConfig>("content/attack_chain");
    static const auto Patterns = Read<metagame::AttackPatternConfig>("content/attack_pattern");
    battle::MatchHero hero = battle::test::Archer();
    hero.Stats = metadata["Stats"].get<std::vector<int>>();
    hero.AttackChain = Chains.GetAttackBlockData(metadata["AttackChainId"]);
    hero.AutoAttackChain = metadata["AutoAttackChain"].get<std::vector<int>>();
    hero.UltimateChain = metadata["UltimateChain"].get<std::vector<int>>();
    for (const auto& tile : Patterns.GetAttackPattern(metadata["AttackPatternId"])) {
        hero.AttackPattern->emplace_back(tile.X, tile.Y);
    }
    return hero;
}

struct Shots {
    /// With their feedback keys.
    std::map<int, std::string> Cast;
    std::set<int> Hit;
    std::set<int> EnemiesHit;

    bool HasHit(const std::string& feedbackKey) const {
        return std::ranges::any_of(Hit, [&](int id) { return Cast.at(id) == feedbackKey; });
    }
};

const std::vector<int> AllPortals = {0, 1, 2, 3, 4};

/// One minute against enemies who stop `range` hundredths before the barrier. `act` is called before each tick.
Shots Fight(const battle::MatchHero& hero, std::size_t slot, int range,
            const std::function<void(GameSimulation&)>& act = {}, const std::vector<int>& portals = AllPortals) {
    battle::MatchDeck team(slot);
    team.emplace_back(hero);
    battle::Match match = battle::test::SmallMatch(team, 1);
    match.MatchDurationSeconds = 60;
    match.InitialEnergy = 100;
    //                          Radius Scale Hp Damage AtkCooldown Speed Range
    match.Enemies->front().Stats = {22, 100, 2'000'000'000, 0, 1000, 100, range};
    match.Waves->resize(portals.size(), match.Waves->front());
    for (std::size_t i = 0; i < portals.size(); ++i) (*match.Waves)[i].Slot = portals[i];

    Shots shots;
    GameSimulation simulation(battle::SimulationDataFactory::CreateSimulationData(match));
    simulation.Events().Subscribe<battle::OnProjectileSpawnedEvent>(
        [&](const auto& spawned) { shots.Cast.emplace(spawned.EntityId, spawned.FeedbackKey); });
    simulation.Events().Subscribe<battle::OnEnemyReceiveHitEvent>([&](const auto& hit) {
        shots.Hit.insert(hit.ProjectileId);
        shots.EnemiesHit.insert(hit.EntityId);
    });
    while (simulation.IsRunning()) {
        if (act) act(simulation);
        simulation.Update();
    }
    return shots;
}

/// Calls `visit(id, hero)` for all heroes that players can have.
void ForEachHero(const std::function<void(const std::string&, const battle::MatchHero&)>& visit) {
    for (const Json& hero : File("content/hero")["Heroes"]) {
        if (hero["Metadata"]["Collectable"] != "false") visit(hero["Id"], ReadHero(hero["Metadata"]));
    }
}

void FireUltimate(GameSimulation& simulation) {
    if (simulation.Tick() == 20) simulation.InputUltimate(simulation.Heroes().front()->EntityId());
}

TEST(Content, UsualAttacksHitEnemiesWhereverTheyStop) {
    std::set<int> ranges;
    for (const Json& enemy : File("content/hero")["Enemies"]) ranges.insert(enemy["Metadata"]["Stats"][6].get<int>());
    ForEachHero([&](const std::string& id, const battle::MatchHero& hero) {
        for (const std::size_t slot : {0, 2}) {
            for (const int range : ranges) {
                const Shots shots = Fight(hero, slot, range);
                EXPECT_GT(shots.Cast.size(), 0U) << id << " in slot " << slot << ", range " << range;
                // The last ones are still flying.
                EXPECT_GE(shots.Hit.size() * 10, shots.Cast.size() * 9)
                    << id << " in slot " << slot << " misses enemies of range " << range;
            }
        }
    });
}

TEST(Content, UltimatesReachEnemiesThatHaveJustCome) {
    ForEachHero([](const std::string& id, battle::MatchHero hero) {
        hero.AutoAttackChain->clear();
        const Shots shots = Fight(hero, 0, 50, FireUltimate);
        // Each step of a chain chooses a target of its own.
        EXPECT_GE(shots.EnemiesHit.size(), hero.UltimateChain->size() > 1 ? 2U : 1U) << id;
    });
}

TEST(Content, EveryBlockOfAnAttackHits) {
    ForEachHero([](const std::string& id, battle::MatchHero hero) {
        int count = 0;
        for (auto& block : *hero.AttackChain) block.FeedbackKey = std::to_string(count++);
        const Shots shots = Fight(hero, 2, 50, FireUltimate);
        for (int block = 0; block < count; ++block) {
            EXPECT_TRUE(shots.HasHit(std::to_string(block))) << id << " never hits with block " << block;
        }
    });
}

TEST(Content, ForestHeroesHitWhoeverStandsFarBeforeThem) {
    for (const Json& entry : File("content/hero")["Heroes"]) {
        if (entry["Metadata"]["Collectable"] != "false") continue;
        battle::MatchHero hero = ReadHero(entry["Metadata"]);
        // Each upgrade lets the attack begin with the next block.
        for (int block = 0; block < static_cast<int>(hero.AttackChain->size()); ++block) {
            hero.AutoAttackChain = {block};
            EXPECT_FALSE(Fight(hero, 2, 1000, {}, {2}).Hit.empty())
                << entry["Id"] << " shoots past with block " << block;
        }
    }
}

TEST(Content, SkillsHelpHeroesOfOnesOwnTeam) {
    for (const Json& skill : File("content/skill")["Skills"]) {
        for (const Json& effect : skill["Effects"]) {
            const Json& target = effect["Target"];
            if (!target["TeamType"].get<std::string>().ends_with("Heroes")) continue;
            // The heroes of both teams are compared: in a duel the one with the least energy may be an opponent, and
            // then nobody gets anything.
            EXPECT_FALSE(target.contains("AttribType")) << skill["Metadata"];
        }
    }
}

}  // namespace
