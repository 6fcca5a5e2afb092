/*
 * Fights simulated battles with the heroes of the content files and tallies what their shots do,
 * so that data which loads but fails in play is noticed. ReadHero makes a fighter from a hero's
 * metadata, Fight sends it through a match and gathers the events in a Shots, and the tests
 * compare these tallies with one another or with the hero's stats. ForEachHero supplies the heroes
 * for several of them. The last two tests need no battle and look at the skills' JSON directly.
 * Configurations sit in function-local statics, so each is parsed once.
 */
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
#include "battle/simulation/data/simulation_data.h"
#include "battle/simulation/events/enemy_events.h"
#include "battle/simulation/events/hero_events.h"
#include "battle/simulation/events/projectile_events.h"
#include "battle/simulation/match/simulation_data_factory.h"
#include "battle/test_match.h"
#include "content_files.h"
#include "metagame/heroes/hero/stats.h"
#include "metagame/progression/match/attack_chain_config.h"
#include "metagame/progression/match/attack_pattern_config.h"
#include "metagame/progression/match/skill_config.h"

// Whoever attacks hits: each hero stands alone before five enemies who don't die.
namespace {

using battle::GameSimulation;
using content::File;
using content::Json;

// The parsed JSON is turned back into text because FillFromJson is given text here. The result is
// returned by value, so callers keep it in a static rather than read it for each fight.
template <class Config>
Config Read(const std::string& file) {
    Config config;
    base::FillFromJson(config, File(file).dump());
    return config;
}

// Starts from the test Archer, so whatever isn't set here, such as FlatStats, stays as the Archer
// has it. The other members are assigned, but the tiles of the attack pattern are appended to
// those that the Archer brings.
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

// Filled by the event handlers in Fight and read by the tests once the battle is over.
struct Shots {
    /// With their feedback keys.
    std::map<int, std::string> Cast;
    // Ids of projectiles, the same as the keys of Cast. As a set it counts a shot once even if it
    // strikes three enemies, so its size can be set against that of Cast.
    std::set<int> Hit;
    std::set<int> EnemiesHit;
    int Attacks = 0;
    int64_t Damage = 0;

    // Goes from each hit back to the shot that caused it. `at` throws if a projectile hit without
    // its spawning having been recorded, so both events must be subscribed.
    bool HasHit(const std::string& feedbackKey) const {
        return std::ranges::any_of(Hit, [&](int id) { return Cast.at(id) == feedbackKey; });
    }
};

// One wave of enemies for each of the five slots; Fight writes these numbers into the waves.
const std::vector<int> AllPortals = {0, 1, 2, 3, 4};

/// One minute against enemies who stop `range` hundredths before the barrier. `act` is called before each tick.
Shots Fight(const battle::MatchHero& hero, std::size_t slot, int range,
            const std::function<void(GameSimulation&)>& act = {}, const std::vector<int>& portals = AllPortals) {
    static const auto Buffs = Read<battle::MatchBuffsConfig>("content/gameplay_buffs");
    // The deck begins with `slot` empty places, which puts the hero at that index: for slot 2, two
    // empty entries and then the hero.
    battle::MatchDeck team(slot);
    team.emplace_back(hero);
    battle::Match match = battle::test::SmallMatch(team, 1);
    match.MatchDurationSeconds = 60;
    match.InitialEnergy = 100;
    match.BuffsConfig = Buffs;
    //                          Radius Scale Hp Damage AtkCooldown Speed Range
    match.Enemies->front().Stats = {22, 100, 2'000'000'000, 0, 1000, 100, range};
    // The first wave is copied until there is one for each portal, and then each gets its own
    // slot. With {2} a single wave remains, in slot 2.
    match.Waves->resize(portals.size(), match.Waves->front());
    for (std::size_t i = 0; i < portals.size(); ++i) (*match.Waves)[i].Slot = portals[i];

    // Declared before the simulation and so destroyed after it, because the handlers below hold
    // references to it.
    Shots shots;
    GameSimulation simulation(battle::SimulationDataFactory::CreateSimulationData(match));
    // The handlers are subscribed before the first Update, so that no shot fired in a tick is
    // missed.
    simulation.Events().Subscribe<battle::OnProjectileSpawnedEvent>(
        [&](const auto& spawned) { shots.Cast.emplace(spawned.EntityId, spawned.FeedbackKey); });
    simulation.Events().Subscribe<battle::OnEnemyReceiveHitEvent>([&](const auto& hit) {
        shots.Hit.insert(hit.ProjectileId);
        shots.EnemiesHit.insert(hit.EntityId);
    });
    // IsFirstChainBlock adds one or nothing, so an attack of three blocks counts as one attack,
    // not three.
    simulation.Events().Subscribe<battle::OnAttackEvent>(
        [&](const auto& attack) { shots.Attacks += attack.IsFirstChainBlock; });
    simulation.Events().Subscribe<battle::OnEnemyReceiveDamageEvent>(
        [&](const auto& damage) { shots.Damage += damage.Damage; });
    while (simulation.IsRunning()) {
        // Comes before Update, so that `act` still sees tick 0 on its first call. The test of
        // faster attacks needs this to choose its buff before anybody has attacked.
        if (act) act(simulation);
        simulation.Update();
    }
    return shots;
}

/// Calls `visit(id, hero)` for all heroes that players can have.
void ForEachHero(const std::function<void(const std::string&, const battle::MatchHero&)>& visit) {
    for (const Json& hero : File("content/hero")["Heroes"]) {
        // Collectable is a text, not a boolean, and whatever differs from "false" counts as
        // collectable. The test of the forest heroes takes exactly those that are left out here.
        if (hero["Metadata"]["Collectable"] != "false") visit(hero["Id"], ReadHero(hero["Metadata"]));
    }
}

// Meant as the `act` of Fight. Comparing with one exact tick makes it fire once instead of in
// every later tick, and the front hero is the right one because the team has no other.
void FireUltimate(GameSimulation& simulation) {
    if (simulation.Tick() == 20) simulation.InputUltimate(simulation.Heroes().front()->EntityId());
}

TEST(Content, UsualAttacksHitEnemiesWhereverTheyStop) {
    // A set, because enemies that share a range would only repeat the same fight.
    std::set<int> ranges;
    // Index 6 is the last of the seven stats, in the order that Fight lists above its own enemy's:
    // the range.
    for (const Json& enemy : File("content/hero")["Enemies"]) ranges.insert(enemy["Metadata"]["Stats"][6].get<int>());
    ForEachHero([&](const std::string& id, const battle::MatchHero& hero) {
        // An end and the middle of the row, since a pattern that works in the middle may lead out
        // of the field at its edge.
        for (const std::size_t slot : {0, 2}) {
            for (const int range : ranges) {
                const Shots shots = Fight(hero, slot, range);
                // Without this a hero who never shoots would pass the next check with 0 >= 0. That
                // one wants nine hits in ten: of 40 shots, 36.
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
        // With no automatic attacks left, hits must come from the ultimate, so one that misses
        // can't hide behind the usual shots. The hero is a copy, so the change ends with this
        // call.
        hero.AutoAttackChain->clear();
        const Shots shots = Fight(hero, 0, 50, FireUltimate);
        // Each step of a chain chooses a target of its own.
        EXPECT_GE(shots.EnemiesHit.size(), hero.UltimateChain->size() > 1 ? 2U : 1U) << id;
    });
}

TEST(Content, EveryBlockOfAnAttackHits) {
    ForEachHero([](const std::string& id, battle::MatchHero hero) {
        int count = 0;
        // Each block gets its own index as its feedback key, and the projectiles report that key
        // when they spawn. So a hit can be traced to its block: three blocks become "0", "1" and
        // "2".
        for (auto& block : *hero.AttackChain) block.FeedbackKey = std::to_string(count++);
        // Usual attacks and the ultimate run in the same fight, because a block may belong to only
        // one of the two chains.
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
            // A chain of this block alone, so that no other can hit in its place. The only enemies
            // come in the hero's own slot and stop at 1000 hundredths, ten whole units before the
            // barrier.
            hero.AutoAttackChain = {block};
            EXPECT_FALSE(Fight(hero, 2, 1000, {}, {2}).Hit.empty())
                << entry["Id"] << " shoots past with block " << block;
        }
    }
}

/// Without luck: no critical hits, and nothing that hurts or pushes enemies afterwards.
battle::MatchHero Steady(battle::MatchHero hero) {
    (*hero.Stats)[metagame::Stats::CritChance] = 0;
    for (auto& block : *hero.AttackChain) {
        // `emplace` leaves EffectsValue with an empty value and returns it, and the chain of
        // assignments hands the same to the other three. All four are emptied together, so that
        // none describes effects that the others lack.
        block.Effects = block.EffectsChance = block.EffectsDuration = block.EffectsValue.emplace();
    }
    return hero;
}

// Damage adds up over all who are hit. Before five enemies a shot that reaches three would count
// three times and could not be compared with what the hero shows.
const std::vector<int> MiddlePortal = {2};

TEST(Content, UsualAttacksDoTheDamageThatHeroesShow) {
    using namespace metagame::Stats;
    ForEachHero([](const std::string& id, const battle::MatchHero& known) {
        battle::MatchHero hero = Steady(known);
        // Refers to the steadied copy. The loop changes only its FlatStats, so these numbers hold
        // for both rounds.
        const std::vector<int>& stats = *hero.Stats;
        for (const int gear : {0, 2000}) {
            (*hero.FlatStats)[Damage] = gear;
            const Shots shots = Fight(hero, 2, 50, {}, MiddlePortal);
            // The hero's own damage counts once for each instance, the flat damage in proportion
            // to the cooldown. Damage 100, three instances, a cooldown of 1500 and gear of 2000
            // make 300 + 3000 = 3300 for an attack.
            const double shown = stats[Damage] * stats[Instances] + gear * stats[AttackCooldown] / 1000.0;
            // The last shots are still flying, and a burst has a share that is meant for the neighbours.
            EXPECT_GT(static_cast<double>(shots.Damage), 0.85 * shown * shots.Attacks) << id << ", gear " << gear;
            // If 3300 are shown and 40 attacks made, 132000 are expected, and the sum must lie
            // between 112200 and 138600. A hero who never attacks fails at the lower bound, as 0 >
            // 0 is false.
            EXPECT_LT(static_cast<double>(shots.Damage), 1.05 * shown * shots.Attacks) << id << ", gear " << gear;
        }
    });
}

// Attacks fall on whole ticks, so a small bonus can come to nothing.
TEST(Content, EachHeroFeelsTheBuffOfFasterAttacks) {
    ForEachHero([](const std::string& id, const battle::MatchHero& hero) {
        const auto attacksWith = [&](battle::BuffRarityType rarity) {
            const auto choose = [rarity](GameSimulation& simulation) {
                // One choice before the first tick, so that the buff is applied once and lasts for
                // the whole fight.
                if (simulation.Tick() != 0) return;
                const auto& buffs = simulation.SimulationData().BuffCollectionData.Buffs;
                const auto buff = std::ranges::find_if(buffs, [rarity](const battle::BuffData& each) {
                    return each.EffectType == battle::BuffEffectType::AttackCooldown &&
                           each.TargetType == battle::BuffTargetType::All && each.RarityType == rarity;
                });
                // Leaves only this lambda, before the end iterator could be dereferenced. The test
                // is marked as failed, but the fight goes on without the buff.
                ASSERT_NE(buff, buffs.end());
                simulation.BuffsManager().ApplyBuff(buff->Index, "");
            };
            return Fight(hero, 2, 50, choose).Attacks;
        };
        // Kept because it is compared twice and each call plays a whole minute. The attacks must
        // rise strictly from no buff to the rare one and on to the legendary one.
        const int rare = attacksWith(battle::BuffRarityType::Rare);
        EXPECT_GT(rare, Fight(hero, 2, 50).Attacks) << id;
        EXPECT_GT(attacksWith(battle::BuffRarityType::Legendary), rare) << id;
    });
}

TEST(Content, EachLevelOfSkillsForFasterAttacksIsFelt) {
    static const auto Skills = Read<metagame::SkillConfig>("content/skill");
    const Json& heroes = File("content/hero");
    for (const Json& entry : heroes["Heroes"]) {
        const Json& metadata = entry["Metadata"];
        // By the hero's rarity, one list for each skill: the hero levels at which that skill gains
        // a level.
        const Json& unlocks = heroes["SkillUnlockLevel"][metadata["Rarity"].get<std::size_t>()];
        const Json& names = metadata["Skills"];
        battle::MatchHero hero = Steady(ReadHero(metadata));
        // With all that the hero can do at that level, but for the last step of one skill.
        const auto damage = [&](int heroLevel, std::size_t slot, int missing) {
            // The hero is captured by reference and still carries the skills of the previous call,
            // so they are started afresh.
            hero.Skills.emplace();
            for (std::size_t i = 0; i < names.size(); ++i) {
                // As many unlock levels as are reached make the skill's level. With unlocks at 1,
                // 21 and 41 a hero of level 30 has level 2, or level 1 if this is the skill whose
                // last step is missing.
                const auto reached = std::ranges::count_if(unlocks[i], [&](int level) { return level <= heroLevel; });
                const int level = static_cast<int>(reached) - (i == slot ? missing : 0);
                // Null means that there is no such skill at this level; the hero then fights
                // without it.
                if (const auto* skill = Skills.GetSkill(names[i].get<std::string>(), level)) {
                    hero.Skills->push_back(*skill);
                }
            }
            return Fight(hero, 2, 50, {}, MiddlePortal).Damage;
        };
        for (std::size_t slot = 0; slot < names.size(); ++slot) {
            const auto* skill = Skills.GetSkill(names[slot].get<std::string>(), 1);
            // The first effect at level 1 decides whether a skill is about faster attacks; others
            // are skipped, as more damage isn't what they must bring.
            if (skill->Effects->empty() || skill->Effects->front().Key != "AttacksPerSec") continue;
            for (const int level : unlocks[slot]) {
                EXPECT_GT(damage(level, slot, 0), damage(level, slot, 1))
                    << entry["Id"] << " gains nothing from " << names[slot] << " at level " << level;
            }
        }
    }
}

TEST(Content, SkillsHelpHeroesOfOnesOwnTeam) {
    for (const Json& skill : File("content/skill")["Skills"]) {
        for (const Json& effect : skill["Effects"]) {
            const Json& target = effect["Target"];
            // Takes in each TeamType that ends in "Heroes" without listing them. Skills aimed at
            // others may still choose by an attribute.
            if (!target["TeamType"].get<std::string>().ends_with("Heroes")) continue;
            // The heroes of both teams are compared: in a duel the one with the least energy may be an opponent, and
            // then nobody gets anything.
            EXPECT_FALSE(target.contains("AttribType")) << skill["Metadata"];
        }
    }
}

TEST(Skills, WaitForTheEnemiesTheyAreMeantFor) {
    for (const Json& skill : File("content/skill")["Skills"]) {
        // One effect aimed at enemies is enough, even if the others help the hero's own team.
        const bool needsEnemies = std::ranges::any_of(skill["Effects"], [](const Json& effect) {
            return effect.contains("Target") && effect["Target"]["TeamType"] == "Enemies";
        });
        // Equal only if AlwaysTrue is the sole condition. With a second one beside it the skill
        // has something to wait for and passes.
        const bool isBlind = skill["StartConditions"] == Json::parse(R"([{"Type": "AlwaysTrue"}])");
        EXPECT_FALSE(needsEnemies && isBlind) << skill["Metadata"];
    }
}

}  // namespace
