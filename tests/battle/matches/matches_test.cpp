/*
 * Plays complete matches from their description to the end event and checks results, buffs,
 * replays and released memory. Battle turns a Match into simulation data, runs it tick by tick and
 * keeps the end event; a callback can look at events and state after each tick. PlayAlong stands
 * in for the player there, and RecordInputs later puts the inputs into the match for a replay. The
 * last tests check that the sample named everything covers the rule kinds.
 */
#include <gmock/gmock.h>

#include <fstream>
#include <functional>
#include <map>
#include <set>
#include <sstream>

#include "battle/components/heroes/hero_component.h"
#include "battle/components/skills/skill_effect.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/data/hero_data.h"
#include "battle/simulation/data/simulation_data.h"
#include "battle/simulation/events/enemy_events.h"
#include "battle/simulation/events/event_json.h"
#include "battle/simulation/events/match_events.h"
#include "battle/simulation/events/projectile_events.h"
#include "battle/simulation/events/skill_events.h"
#include "battle/simulation/match/known_courses.h"
#include "battle/simulation/match/match.h"
#include "battle/simulation/match/match_json.h"
#include "battle/simulation/match/match_record.h"
#include "battle/simulation/match/simulation_data_factory.h"
#include "battle/test_match.h"

/// Whole battles, from the match to its end.
namespace battle {
namespace {

Match ReadSample(const std::string& name) {
    std::ifstream file(HC_SOURCE_DIR "/content/matches/" + name + ".json");
    std::ostringstream text;
    text << file.rdbuf();
    return ParseMatch(text.str());
}

// The subscription holds this, so a Battle must stay where it was built and can't be copied or
// moved without breaking it. The result stays at its defaults until the match has ended.
class Battle {
public:
    explicit Battle(const Match& match) : simulation_(SimulationDataFactory::CreateSimulationData(match)) {
        simulation_.Events().Subscribe<OnMatchEndEvent>([this](const OnMatchEndEvent& end) { result_ = end; });
    }

    GameSimulation& Simulation() { return simulation_; }

    /// Runs to the end and calls `afterTick` after every tick.
    const OnMatchEndEvent& Run(const std::function<void()>& afterTick = {}) {
        while (simulation_.IsRunning()) {
            simulation_.Update();
            if (afterTick) afterTick();
        }
        // Refers to a member, so callers with a temporary Battle copy the result in the same
        // statement.
        return result_;
    }

    uint64_t StateHash() const {
        battle::StateHash hash;
        simulation_.VisitStateHashes([&hash](int16_t id, uint64_t part) { hash.Add(id, part); });
        return hash.Value();
    }

private:
    GameSimulation simulation_;
    OnMatchEndEvent result_;
};

TEST(Matches, WithoutEnemiesAreWonAtOnce) {
    const OnMatchEndEvent result = Battle(test::SmallMatch({}, 0)).Run();
    EXPECT_TRUE(result.HomeVictory);
    // The end is noticed during an update, so even a match without enemies takes one tick.
    EXPECT_EQ(result.FinalTick, 1);
    EXPECT_EQ(result.WaveIndex, -1);
    EXPECT_EQ(result.BaseHPHome, 500);
}

TEST(Matches, AreLostToTheClockOrAtTheBarrier) {
    // One walker hits for 10 a second; the barrier stands 50 hits.
    Match match = test::SmallMatch({}, 1);
    const OnMatchEndEvent defeat = Battle(match).Run();
    EXPECT_FALSE(defeat.HomeVictory);
    // The first hit falls near tick 115 and 49 more follow every ten ticks, which puts the last
    // near 605.
    EXPECT_EQ(defeat.BaseHPHome, 0);
    // It walks some 11.5 units at one unit a second before the first hit.
    EXPECT_GT(defeat.FinalTick, 600);
    EXPECT_LT(defeat.FinalTick, 650);

    match.MatchDurationSeconds = 30;
    const OnMatchEndEvent timeUp = Battle(match).Run();
    EXPECT_FALSE(timeUp.HomeVictory);
    EXPECT_EQ(timeUp.FinalTick, 300);
    // About 19 hits fit in before tick 300, which leaves some 310 of the 500 hit points.
    EXPECT_GT(timeUp.BaseHPHome, 300);
}

TEST(Matches, AreWonWhenEveryEnemyHasFallen) {
    const OnMatchEndEvent result = Battle(test::SmallMatch({test::Archer(), test::Archer()}, 8)).Run();
    EXPECT_TRUE(result.HomeVictory);
    // Each of the eight enemies has 30 hit points.
    EXPECT_EQ(result.TotalDamageHome, 8 * 30);
    EXPECT_EQ(result.BaseHPHome, 700) << "nobody came near";
    EXPECT_EQ(result.WaveIndex, 0);
}

// The second of three waves names an unknown enemy. It has to be passed over without holding up
// the third, so the damage is that of two enemies.
TEST(Matches, GoOnAfterAWaveThatNobodyCanComeFrom) {
    Match match = test::SmallMatch({test::Archer()}, 1);
    for (const int wave : {2, 3}) {
        match.Waves->push_back(match.Waves->front());
        match.Waves->back().Wave = wave;
    }
    (*match.Waves)[1].EnemyId = "nobody";
    const OnMatchEndEvent result = Battle(match).Run();
    EXPECT_TRUE(result.HomeVictory);
    EXPECT_EQ(result.TotalDamageHome, 2 * 30);
}

TEST(Matches, BuffsAreOfferedAndCount) {
    Match match = test::SmallMatch({test::Archer()}, 2);
    match.IsBuffsInputEnabled = true;
    match.BuffsConfig.emplace();
    match.BuffsConfig->Effects = {{"BaseDamage", 10}, {"CritChance", 10}, {"HpRecovery", 10}};
    match.BuffsConfig->Targets = {{"All", 10}, {"Faction", 10}, {"Class", 10}, {"Barrier", 10}};
    match.BuffsConfig->Rarities = {{"Elite", 10, 1}};
    match.HeroFactions = {{"nature"}};  // but no classes: those buffs can't be offered
    Battle battle(match);
    battle.Simulation().Update();
    std::vector<BuffData> offers;
    // The list holds the events of the latest tick, so the offer has to be read before the next
    // update.
    for (const EventWrapper& event : battle.Simulation().Events().Events()) {
        if (const auto* wait = event.As<OnWaitBuffSelectionEvent>()) offers = {wait->Buff1, wait->Buff2, wait->Buff3};
    }
    ASSERT_EQ(offers.size(), 3u);
    EXPECT_EQ(offers[0].TargetType, BuffTargetType::All);
    EXPECT_EQ(offers[1].TargetKey, "nature");
    EXPECT_NE(offers[0].EffectType, offers[1].EffectType);
    EXPECT_EQ(offers[2].Index, -1) << "nothing else fits";

    const Fix64 before = battle.Simulation().Heroes()[0]->Stats().Damage.Value();
    // BaseDamage for all: 10 · 10 · 10 / 1000 more than before.
    battle.Simulation().InputBuffSelection(0, "");
    // A selection only waits as input; this update carries it out.
    battle.Simulation().Update();
    EXPECT_EQ(battle.Simulation().Heroes()[0]->Stats().Damage.Value(), before * 2);
    EXPECT_THAT(battle.Simulation().BuffsManager().GetBuffInputsList(), testing::ElementsAre(BuffInput(0, "")));
}

/// Plays with ultimates and buffs, as a player would.
void PlayAlong(GameSimulation& simulation) {
    // Ticks 60, 150, 240 and so on. The choices depend on nothing but the simulation, so every run
    // of a match gets the same inputs.
    if (simulation.Tick() % 90 == 60) {
        for (const HeroComponent* hero : simulation.Heroes()) simulation.InputUltimate(hero->EntityId());
    }
    for (const EventWrapper& event : simulation.Events().Events()) {
        if (const auto* wait = event.As<OnWaitBuffSelectionEvent>()) {
            simulation.InputBuffSelection(wait->Buff2.Index, wait->Buff2.TargetKey);
        }
    }
}

class Samples : public testing::TestWithParam<KnownCourse> {};

/// The events of a battle are the same on every machine, in every build and in every replay. When a rule changes on
/// purpose, so do the numbers in known_courses.h, and with them the engine's hash.
TEST_P(Samples, TakeTheSameCourseEverywhereAndInTheirReplays) {
    const auto& [name, expected] = GetParam();
    Match match = ReadSample(std::string(name));
    Battle battle(match);
    StateHash events;
    std::vector<uint64_t> states;
    battle.Run([&] {
        for (const EventWrapper& event : battle.Simulation().Events().Events()) events.Add(ToJson(event));
        // Taken before PlayAlong, so that whatever its inputs change can't enter the hash of this
        // tick. The replay is hashed at the same point, right after the update.
        states.push_back(battle.StateHash());
        PlayAlong(battle.Simulation());
    });
    EXPECT_EQ(events.Value(), expected) << "the rules have changed: known_courses.h says what follows";

    // Needs the finished battle, whose inputs are written into the match; the replay itself never
    // calls PlayAlong.
    RecordInputs(battle.Simulation(), match);
    match.MatchType = match.MatchType | MatchType::Replay;
    // The match goes through its JSON form and back, so a field lost in the text would show up as
    // a different course.
    Battle replay(ParseMatch(ToJson(match)));
    std::size_t tick = 0;
    replay.Run([&] {
        // A failed assertion leaves only this callback, not the battle. The index then stands
        // still, and later ticks are compared with the same state.
        ASSERT_LT(tick, states.size());
        ASSERT_EQ(replay.StateHash(), states[tick]) << "tick " << tick + 1;
        ++tick;
    });
    // Catches a replay that ends too early, which the checks inside the callback can't see.
    EXPECT_EQ(tick, states.size());
}

// Test names may hold only letters, digits and underscores, and so the samples' names must too.
INSTANTIATE_TEST_SUITE_P(Content, Samples, testing::ValuesIn(KnownCourses),
                         [](const auto& sample) { return std::string(sample.param.Sample); });

TEST(Matches, CanBeLeftAtAnyTimeWithoutAnythingStaying) {
    // Taunting projectiles and the enemies they were shot at refer to each other.
    const Match match = ReadSample("everything");
    for (const int ticks : {0, 60, 120, 180}) {
        std::weak_ptr<HeroStats> stats;
        {
            Battle battle(match);
            // A weak pointer doesn't keep the stats alive. If it still finds them after the block,
            // something in the battle holds on to itself in a circle.
            stats = battle.Simulation().SimulationData().HeroesData.at(0)->Stats;
            for (int i = 0; i < ticks; ++i) battle.Simulation().Update();
        }
        EXPECT_TRUE(stats.expired()) << ticks;
    }
}

/// The names of an enumeration's members without the one that stands for none.
template <base::NamedEnum T>
std::set<std::string> AllOf() {
    std::set<std::string> names;
    for (const base::EnumMember& member : base::EnumMembers<T>()) names.emplace(member.name);
    // No rule or event is expected to carry this name, so an event that did would fail the
    // comparison of sets in the last test.
    names.erase("None");
    return names;
}

/// A new kind of rule belongs into the sample with everything: only then does the engine's hash tell of it.
TEST(Matches, TheSampleWithEverythingNamesEveryKindOfRule) {
    // The match is read and written again, so a name counts only if it survives in the parsed
    // match and isn't just present in the file.
    const std::string sample = ToJson(ReadSample("everything"));
    std::set<std::string> kinds = AllOf<EnemyAbilityType>();
    kinds.merge(AllOf<EnemyPathType>());
    kinds.merge(AllOf<AttackRangeType>());
    kinds.merge(AllOf<AttackEndTriggerType>());
    kinds.merge(AllOf<AttackCustomBehaviourType>());
    kinds.merge(AllOf<GameConfig>());
    for (const std::string& kind : kinds) EXPECT_TRUE(sample.find(kind) != std::string::npos) << kind;
}

// Looks at what really happens in the battle, not at what the file mentions. The sets must be
// equal, so a member that never occurs fails the test.
TEST(Matches, TheSampleWithEverythingUsesEveryMovementEffectAndSkill) {
    Battle battle(ReadSample("everything"));
    std::set<std::string> movements;
    std::set<std::string> effects;
    std::set<std::string> skillEffects;
    battle.Run([&] {
        for (const EventWrapper& event : battle.Simulation().Events().Events()) {
            if (const auto* shot = event.As<OnProjectileSpawnedEvent>()) movements.insert(ToText(shot->MovementType));
            if (const auto* start = event.As<OnEnemyEffectStartEvent>()) effects.insert(ToText(start->EffectType));
            if (const auto* cast = event.As<OnSkillEffectDoCastEvent>())
                skillEffects.insert(*cast->SkillEffectData->Type);
        }
        PlayAlong(battle.Simulation());
    });
    EXPECT_EQ(movements, AllOf<AttackMovementType>());
    EXPECT_EQ(effects, AllOf<AttackEffectType>());
    EXPECT_EQ(skillEffects, AllOf<SkillEffectType>());
}

}  // namespace
}  // namespace battle
