/*
 * Runs small battles to check when a hero's skills start and stop, what they change and take back,
 * whom they pick and which skill data is refused. The helpers build skill data whose amounts and
 * times are text, and Scene feeds it to a real simulation. The tests then read either the events
 * collected by RunTo or values on the live components. Scene builds the simulation at the first
 * call that needs it, such as Send, RunTo or Barrier, so heroes, ranges and skills have to be in
 * place before that.
 */
#include <gmock/gmock.h>

#include "battle/components/heroes/hero_energy_component.h"
#include "scene.h"

namespace battle::test {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;
using testing::ThrowsMessage;

SkillTargetData Target(std::string team, std::string attribute = "", std::string range = "0") {
    return {.TeamType = std::move(team), .AttribType = std::move(attribute), .Range = std::move(range)};
}

// Key, Delay, Target and the other fields stay at their defaults; a test that needs them sets them
// on the result.
SkillConditionData When(std::string type) {
    SkillConditionData condition;
    condition.Type = std::move(type);
    return condition;
}

SkillConditionData After(std::string seconds) {
    SkillConditionData condition = When("StopAfterDelay");
    condition.Delay = std::move(seconds);
    return condition;
}

// The value is text that is parsed when the simulation is built: "5" adds 5, while "much" is
// refused with an exception.
SkillEffectData Effect(std::string type, std::string key, std::string value, SkillTargetData target) {
    SkillEffectData effect;
    effect.Type = std::move(type);
    effect.Key = std::move(key);
    effect.AbsoluteValue = std::move(value);
    effect.Target = std::move(target);
    return effect;
}

/// Casts once, lasts a second and takes everything back.
SkillData Skill(std::vector<SkillEffectData> effects, SkillConditionData start = When("TrueOnce")) {
    SkillData skill;
    // Metadata is empty until emplaced. Doing it here lets the tests write through
    // skill.Metadata-> without checking.
    skill.Metadata.emplace().Id = "skill";
    skill.StartConditions = {{std::move(start)}};
    skill.StopConditions = {{After("1")}};
    skill.Effects = std::move(effects);
    return skill;
}

// Both skills may start at any time, so their cooldowns alone decide the ticks. The ordinary skill
// goes by its own metadata, the auto attack by the hero's attack rate.
TEST(SkillTest, FollowsItsCooldowns) {
    Scene scene;
    HeroData& hero = scene.AddHero(2);
    SkillData skill = Skill({}, When("AlwaysTrue"));
    skill.Metadata->Cooldown = "2";
    // Ten ticks make a second, so this is 10.5 ticks, and the first cast has to wait for tick 11.
    skill.Metadata->InitialCooldown = "1.05";
    SkillData attack = Skill({}, When("AlwaysTrue"));
    attack.Metadata->Id = "attack";
    attack.Metadata->IsAutoAttack = true;
    attack.StopConditions = {{After("0")}};
    hero.Stats->AttacksPerSec = Fix64Modifiable(2);
    scene.SetSkills(hero, {skill, attack});
    scene.RunTo(75);
    std::vector<int64_t> skills;
    std::vector<int64_t> attacks;
    const auto casts = scene.All<OnSkillDoCastEvent>();
    const auto ticks = scene.TicksOf<OnSkillDoCastEvent>();
    // Both lists are drawn from the same events in the same order, so index i means the same cast
    // in each.
    for (std::size_t i = 0; i < casts.size(); ++i) (casts[i].IsAutoAttack ? attacks : skills).push_back(ticks[i]);
    // A second of effect and two of rest.
    EXPECT_THAT(skills, ElementsAre(11, 41, 71));
    EXPECT_THAT(attacks, testing::Contains(5));
    // Two attacks a second are one every five ticks: 5, 10 and so on up to 75 make 15.
    EXPECT_THAT(attacks, SizeIs(15));
}

TEST(SkillTest, ChangesValuesAndTakesThemBack) {
    struct Case {
        std::string Type;
        std::string Key;
        std::string Team;
        // A plain function pointer, so the lambdas in the table can't capture anything and get the
        // scene of their own case as an argument.
        Fix64 (*Value)(Scene&);
        int During;
        int After;
    };
    const auto energy = [](Scene& scene) { return scene.Hero(0).Energy(); };
    const Case cases[] = {
        {"HeroStat", "Damage", "SelfHeroes", [](Scene& s) { return s.Hero(1).GetStat("damage"); }, 15, 10},
        {"HeroStat", "damage", "Self", [](Scene& s) { return s.Hero(1).GetStat("damage"); }, 10, 10},
        {"HeroConfig", "EnergyPerKill", "AdjacentHeroes",
         [](Scene& s) { return s.Hero(1).Configs().GetModifiable(GameConfig::EnergyPerKill).Value(); }, 5, 0},
        // Once for each of three heroes.
        {"GameConfig", "EnergyPerKill", "SelfHeroes",
         [](Scene& s) { return s.Data->Configs.GetModifiable(GameConfig::EnergyPerKill).Value(); }, 15, 0},
        {"EnemyStat", "Damage", "Enemies",
         [](Scene& s) { return s.Pool().EnemyComponents()[0]->Stats().Damage.Value(); }, 15, 10},
        {"BarrierHeal", "", "Barrier", [](Scene& s) { return Fix64(s.Barrier().Hp()); }, 605, 600},
        // The first attack has brought 70 by then.
        {"Energy", "", "Self", energy, 5, 70},
    };
    for (const Case& effect : cases) {
        SCOPED_TRACE(effect.Type + " " + effect.Team);
        Scene scene;
        // The barrier adds the heroes' hit points to its fixed ones: 400 and three times 100 make
        // 700. The loss of 100 below leaves the 600 that the heal starts from.
        scene.Data->BarriersData[0].FixedHP = 400;
        scene.SetSkills(scene.AddHero(0), {Skill({Effect(effect.Type, effect.Key, "5", Target(effect.Team))})});
        scene.AddHero(1);
        scene.AddHero(3);
        // With a default range the caster still attacks the enemy at (0, 13), and the energy case
        // counts on the 70 from that attack.
        scene.Data->HeroesData[0]->Range = std::make_shared<TileRange>();
        scene.Send({0, 13});
        scene.Barrier().DecreaseHp(100);
        scene.RunTo(5);
        EXPECT_EQ(effect.Value(scene), Fix64(effect.During));
        scene.RunTo(12);
        EXPECT_EQ(effect.Value(scene), Fix64(effect.After));
        // Cast in tick 1 and undone ten ticks later, so tick 5 above sees the effect and tick 12
        // the state after it.
        EXPECT_THAT(scene.TicksOf<OnSkillUndoCastEvent>(), ElementsAre(11));
        EXPECT_EQ(scene.All<OnSkillEffectUndoCastEvent>().at(0).TicksDuration, 10);
    }
}

// One effect on several heroes has to remember for each what it really changed. No enemy is sent,
// so no attack adds energy to the sums.
TEST(SkillTest, RemembersEveryHeroApart) {
    Scene scene;
    SkillEffectData chain = Effect("AutoAttackChain", "[1]", "0", Target("SelfHeroes"));
    scene.SetSkills(scene.AddHero(0, {Shot(), Shot(), Shot()}),
                    {Skill({Effect("Energy", "", "300", Target("SelfHeroes")), chain})});
    // The initial energy of 90 shows up as 900 of at most 1000. A gain of 300 is therefore cut to
    // 100 for this hero, and only that 100 may be taken back: 900 at the end, not 700.
    scene.AddHero(1, {Shot(), Shot()}).InitialEnergy = 90;
    scene.RunTo(5);
    EXPECT_EQ(scene.Hero(0).Energy(), Fix64(300));
    EXPECT_EQ(scene.Hero(1).Energy(), Fix64(1000));
    EXPECT_THAT(scene.Hero(1).HeroData().AutoAttackChain->GetBlockIds(), ElementsAre(1));
    scene.RunTo(12);
    EXPECT_EQ(scene.Hero(0).Energy(), Fix64(0));
    EXPECT_EQ(scene.Hero(1).Energy(), Fix64(900));
    // The two heroes began with chains of different length, so a single remembered chain for both
    // would fail one of these checks.
    EXPECT_THAT(scene.Hero(0).HeroData().AutoAttackChain->GetBlockIds(), ElementsAre(0, 1, 2));
    EXPECT_THAT(scene.Hero(1).HeroData().AutoAttackChain->GetBlockIds(), ElementsAre(0, 1));
}

// Gives the tick of the first cast, or 0 if there was none within 60 ticks; real ticks count from
// 1.
TEST(SkillTest, StartsOnItsConditions) {
    const auto castTick = [](SkillConditionData condition) {
        Scene scene;
        HeroData& hero = scene.AddHero(2, {Burst()});
        hero.Range = std::make_shared<TileRange>();
        scene.SetSkills(hero, {Skill({}, std::move(condition))});
        scene.RunTo(3);
        // Sent after tick 3, so tick 4 is the first that can find a target. With 15 hit points it
        // outlives the first hit of 10 and is still there to strike the barrier.
        scene.Send({0, 2}, Scene::Enemy(15));
        scene.RunTo(60);
        const auto ticks = scene.TicksOf<OnSkillDoCastEvent>();
        return ticks.empty() ? 0 : ticks[0];
    };
    const auto on = [](std::string event) {
        SkillConditionData condition = When("OnEvent");
        condition.Events = {{std::move(event)}};
        return condition;
    };
    const auto energy = [](std::string team, std::string min) {
        SkillConditionData condition = When("Energy");
        condition.Target = Target(std::move(team));
        condition.AbsoluteMin = std::move(min);
        return condition;
    };
    SkillConditionData enemy = When("HasTarget");
    enemy.Target = Target("Enemies");
    EXPECT_EQ(castTick(When("AlwaysTrue")), 1);
    EXPECT_EQ(castTick(When("AlwaysFalse")), 0);
    EXPECT_EQ(castTick(enemy), 4);
    // The attack comes first in its tick: the skill still counts the one before.
    EXPECT_EQ(castTick(on("AutoAttack")), 10);
    EXPECT_EQ(castTick(on("EnemyHit")), 11);
    // A second after the enemy has reached its stop line.
    EXPECT_EQ(castTick(on("BarrierHit")), 14);
    EXPECT_EQ(castTick(energy("Self", "70")), 11);
    // One attack brings 70, so this threshold needs the second attack.
    EXPECT_EQ(castTick(energy("Self", "140")), 22);
    // Without a team the condition has nobody to measure, and even a minimum of 0 is never met.
    EXPECT_EQ(castTick(energy("", "0")), 0);
}

// Gives the tick of the undo, or 0 unless the skill was undone exactly once.
TEST(SkillTest, StopsAfterHitsOnTheBarrierOrAStatsTime) {
    const auto stopTick = [](SkillConditionData condition) {
        Scene scene;
        SkillData skill = Skill({});
        skill.StopConditions = {{std::move(condition)}};
        scene.SetSkills(scene.AddHeroWithOneAttack(0, {Shot()}), {skill});
        scene.Send({0, 2}, Scene::Enemy(1000));
        scene.RunTo(60);
        const auto ticks = scene.TicksOf<OnSkillUndoCastEvent>();
        return ticks.size() == 1 ? ticks[0] : 0;
    };
    SkillConditionData hits = When("BarrierHit");
    // Here the delay counts hits, not seconds. The enemy strikes once a second, in ticks 11, 21
    // and 31, and the third strike ends the skill.
    hits.Delay = "3";
    EXPECT_EQ(stopTick(hits), 31);
    SkillConditionData stat = When("StopAfterDelayStat");
    stat.Key = "critmultiplier";
    // The hero's critical multiplier is 2, read as seconds: 20 ticks after the cast in tick 1.
    EXPECT_EQ(stopTick(stat), 21);
}

// Enemies are numbered from 0 in the order of places. Enemies 1 and 2 tie in distance, height and
// hit points, and the one sent first wins. For the ranged case, enemy 0 is 2.83 from enemy 1
// between centres, but its radius of 0.5 brings it within 2.4; enemy 2 is 4 away.
TEST(SkillTest, SelectsItsTargets) {
    struct Case {
        std::string Team;
        std::string Attribute;
        std::string Range;
        std::vector<int16_t> Enemies;
    };
    // The hero stands at (0, 0.5).
    const std::pair<Vec2, int> places[] = {{{0, 5}, 30}, {{2, 3}, 50}, {{-2, 3}, 50}, {{0, 12}, 10}};
    const Case cases[] = {
        {"Enemies", "", "0", {0, 1, 2, 3}},
        {"RangeEnemies", "", "4", {1, 2}},
        {"Enemies", "Closest", "0", {1}},
        {"Enemies", "First", "0", {1}},
        {"Enemies", "Last", "0", {3}},
        {"Enemies", "HighestHP", "0", {1}},
        {"Enemies", "LowestHP", "0", {3}},
        {"Enemies", "HitEnemy", "0", {0}},
        {"Enemies", "ClosestRanged", "2.4", {0, 1}},
        {"Enemies", "StatSpeedHighest", "0", {3}},
        {"Enemies", "StatDamageToBaseHighest", "0", {0}},
        {"All", "LastRanged", "1", {3}},
        {"Heroes", "", "0", {}},
    };
    for (const Case& target : cases) {
        SCOPED_TRACE(target.Team + " " + target.Attribute);
        Scene scene;
        HeroData& hero = scene.AddHero(2);
        hero.Range = std::make_shared<TileRange>();
        SkillEffectData effect = Effect("Dummy", "", "0", Target(target.Team, target.Attribute, target.Range));
        scene.SetSkills(hero, {Skill({effect})});
        int speed = 0;
        for (const auto& [place, hp] : places) {
            auto data = Scene::Enemy(hp);
            // Raw steps of the fixed-point number give each enemy a different speed, yet so small
            // that nobody really leaves its place in the one tick played.
            data->Stats.Speed = Fix64Modifiable(Fix64::FromRaw(++speed));
            data->Stats.Damage = Fix64Modifiable(10 + speed);
            scene.Send(place, data);
        }
        scene.RunTo(1);
        const auto casts = scene.All<OnSkillEffectDoCastEvent>();
        // Stops here if there was no cast, because the next line reads the first one.
        ASSERT_THAT(casts, SizeIs(1));
        const EntityIds& ids = casts[0].TargetEnemiesIds;
        EXPECT_EQ(std::vector<int16_t>(ids.begin(), ids.end()), target.Enemies);
    }
}

// The exception has to come while the simulation is built, before any tick, and its message has to
// name the offending word or at least the skill's id.
TEST(SkillTest, RefusesWhatMeansNothingBeforeTheBattleStarts) {
    SkillConditionData unknownStat = When("StopAfterDelayStat");
    // HeroStat accepts this very key in another test; as the stat of a stop condition it is
    // refused.
    unknownStat.Key = "Damage";
    const std::pair<SkillData, std::string> cases[] = {
        {Skill({}, When("Sometimes")), "Sometimes"},
        {Skill({Effect("HeroStat", "luck", "1", Target("Self"))}), "luck"},
        {Skill({Effect("EnemyStat", "luck", "1", Target("Enemies"))}), "luck"},
        {Skill({Effect("GameConfig", "7", "1", Target("Self"))}), "skill"},
        {Skill({Effect("HeroStat", "damage", "much", Target("Self"))}), "much"},
        {Skill({Effect("AutoAttackChain", "[1", "0", Target("Self"))}), "skill"},
        {Skill({}, unknownStat), "Damage"},
    };
    for (const auto& [skill, name] : cases) {
        for (const bool joinsLater : {false, true}) {
            Scene scene;
            HeroData& hero = scene.AddHero(0);
            scene.SetSkills(hero, {skill});
            if (joinsLater) {
                scene.Data->SimulationType = SimulationType::Shooter;
                // The hero with the bad skill moves to those who join during the battle, and a
                // plain hero takes the field instead. The skill must be refused at the start all
                // the same.
                scene.Data->DynamicHeroesData.swap(scene.Data->HeroesData);
                scene.AddHero(0);
            }
            EXPECT_THAT([&] { scene.Simulation(); }, ThrowsMessage<std::invalid_argument>(HasSubstr(name)));
        }
    }
}

}  // namespace
}  // namespace battle::test
