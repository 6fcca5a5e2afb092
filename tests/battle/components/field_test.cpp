/*
 * Plays short scripted battles to check the barrier's hit points and the rules of shooter runs.
 * The shooter tests share a fixture whose constructor switches the scene to that mode before
 * anything runs. A test then fills scene.Data, sends enemies or calls the group component, moves
 * on with RunTo and judges the outcome by the recorded events and the pool. A tick is a tenth of a
 * second, so a spawn at 1000 ms falls on tick 10.
 */
#include <gmock/gmock.h>

#include "battle/components/heroes/hero_shooter_component.h"
#include "battle/components/heroes/hero_shooter_main_component.h"
#include "scene.h"

namespace battle::test {
namespace {

using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

TEST(BarrierTest, TakesHitsHealsAndLosesWhatIsTooMuch) {
    Scene scene;
    scene.AddHero(0).Stats->Hp = Fix64Modifiable(300);
    scene.AddHero(1).Stats->Hp = Fix64Modifiable(250);
    BarrierComponent& barrier = scene.Barrier();
    // The heroes' 300 and 250 come on top of 500 that the scene itself brings: 1050, which is also
    // the maximum here.
    EXPECT_EQ(barrier.Hp(), 1050);
    const auto attack = [&](int damage) {
        OnEnemyAttackEvent event;
        event.TargetId = barrier.EntityId();
        event.DamageToBase = damage;
        // The barrier answers within the call, so its hit points can be read without running a
        // tick.
        scene.Simulation().Events().Publish(int16_t{5}, 1, event);
        return barrier.Hp();
    };
    EXPECT_EQ(attack(40), 1010);
    // The hit without a shield counts: only one of these two is left.
    barrier.AddShieldCount(2);
    EXPECT_EQ(attack(40), 1010);
    EXPECT_EQ(attack(40), 970);
    EXPECT_EQ(attack(5000), 0);
    barrier.IncreaseHp(1300);
    scene.RunTo(1);
    // Healing may go past the maximum of 1050, but the surplus drains: one tick takes 2 from 1300.
    EXPECT_EQ(barrier.Hp(), 1298);
    barrier.IncreaseHpPercent(3);
    // Three times the maximum would make 1298 + 3150 = 4448, but healing stops at twice the
    // maximum. HpPercent still reads 1 up there, and by tick 2000 the surplus has drained down to
    // the maximum and no further.
    EXPECT_EQ(barrier.Hp(), 2100);
    EXPECT_EQ(barrier.HpPercent(), Fix64(1));
    scene.RunTo(2000);
    EXPECT_EQ(barrier.Hp(), 1050);
    // The maximum follows the heroes' stats during the battle, here from 1050 to 1150.
    scene.Hero().Stats().Hp.AddAbsolute(100);
    EXPECT_EQ(barrier.MaxHP(), 1150);
}

/// A shooter run: the main hero stands at (0, 0.5) and shoots on its own.
class ShooterTest : public testing::Test {
protected:
    ShooterTest() {
        scene.Data->SimulationType = SimulationType::Shooter;
        scene.Data->BarriersData.clear();
        hero = &scene.AddHeroWithOneAttack(2, {Shot(), Burst()});
        // Only block 0 is in the chain at first; block 1 is what an upgrade can switch to.
        hero->AutoAttackChain->SetBlockIds({0});
    }

    // The component is dereferenced unchecked, so this works only in a shooter run; the tests run
    // tick 1 before they call it.
    HeroShooterMainComponent& Group() { return *scene.Hero().Entity()->GetComponent<HeroShooterMainComponent>(); }

    // The prop and its spawn are tied by the key "prop". The result refers to the stored element,
    // so a test can still adjust it before the spawn is due, by default at 100 ms, which is tick
    // 1.
    PropData& AddProp(PropType type, Vec2 position, int delayMs = 100) {
        PropData& prop = scene.Data->PropsData.emplace_back();
        prop.PropKey = "prop";
        prop.PropType = type;
        prop.HitPoints = 15;
        prop.Speed = 1;
        prop.Radius = Fix64::Half;
        scene.Data->HeroTargetSpawnsData.push_back({"prop", delayMs, position.x, position.y});
        return prop;
    }

    Scene scene;
    HeroData* hero;
};

TEST_F(ShooterTest, AGroupGrowsAndShrinks) {
    scene.AddHero(0);
    scene.RunTo(1);
    Group().AddMinions(3);
    scene.RunTo(2);
    const auto spawns = scene.All<OnHeroShooterSpawnedEvent>();
    // Two heroes and three minions make five members, but the main hero isn't announced: the first
    // event is the other hero's, the next three are the minions'.
    ASSERT_THAT(spawns, SizeIs(4));
    EXPECT_TRUE(spawns[0].IsNewHero);
    EXPECT_FALSE(spawns[1].IsNewHero);
    EXPECT_EQ(spawns[0].Position, Vec2(Fix64(336) / 1000, Fix64::Half));

    // Minions repeat every shot from where they stand.
    scene.Send({0, 12}, Scene::Enemy(1000));
    scene.RunTo(11);
    // The minions' shots name the main hero as their owner, so one attack counts 1 + 3 = 4.
    int shots = 0;
    for (const auto& event : scene.All<OnProjectileSpawnedEvent>()) shots += event.OwnerId == scene.Hero().EntityId();
    EXPECT_EQ(shots, 4);

    // The last two minions go; heroes stay.
    Group().AddMinions(-2);
    scene.RunTo(13);
    // Five members less two. The newest minion goes first, hence spawns[3].
    EXPECT_EQ(scene.Pool().HeroesComponents().size(), 3u);
    EXPECT_EQ(scene.All<OnHeroUnspawnEvent>()[0].EntityId, spawns[3].EntityId);
    Group().AddMinions(1000);
    scene.RunTo(14);
    // The group stops at 89 members, heroes included. Taking away too many stops at the two
    // heroes.
    EXPECT_EQ(scene.Pool().HeroesComponents().size(), 89u);
    Group().AddMinions(-1000);
    scene.RunTo(16);
    EXPECT_EQ(scene.Pool().HeroesComponents().size(), 2u);
}

TEST_F(ShooterTest, UpgradesThreeTimes) {
    scene.RunTo(1);
    // More calls than the three that count, so the surplus ones must change neither the chain nor
    // the total of 8.7.
    for (int i = 0; i < 5; ++i) Group().UpgradeStats();
    scene.RunTo(2);
    // There is no third block to go on to.
    EXPECT_THAT(hero->AutoAttackChain->GetBlockIds(), ElementsAre(1));
    EXPECT_EQ(hero->Stats->AttacksPerSec.Extra(), Fix64(87) / 10);
}

TEST_F(ShooterTest, EnemiesHurtTheLastOfTheGroup) {
    scene.RunTo(1);
    Group().AddMinions(2);
    scene.RunTo(2);
    // Only the two minions were announced, so index 1 is the one that joined last.
    const auto last = scene.All<OnHeroShooterSpawnedEvent>()[1].EntityId;
    auto data = Scene::Enemy();
    data->Stats.Damage = Fix64Modifiable(100);
    scene.Send({0, 1}, data);
    scene.RunTo(4);
    ASSERT_THAT(scene.All<OnHeroHitEvent>(), SizeIs(1));
    EXPECT_EQ(scene.All<OnHeroHitEvent>()[0].EntityId, last);
    EXPECT_THAT(scene.All<OnHeroDiedEvent>(), SizeIs(1));
    // The enemy is used up by its one hit: it takes the last minion with it, which leaves the main
    // hero and the first minion.
    EXPECT_EQ(scene.Pool().EnemyCount(), 0);
    EXPECT_EQ(scene.Pool().HeroesComponents().size(), 2u);
}

TEST_F(ShooterTest, EnemiesSteerAtTheMainHeroAndEscape) {
    auto data = Scene::Enemy();
    // Without a speed of its own, whatever moves the enemy sideways is the steering: 0.6 / 40 =
    // 0.015 towards the hero's x of 0.
    data->Stats.Speed = Fix64Modifiable(0);
    const EnemyComponent& enemy = scene.Send({1, Fix64(9) / 2}, data);
    scene.RunTo(1);
    EXPECT_EQ(enemy.Position().x, 1 - Fix64(6) / 10 * (Fix64(1) / 40));
    // This one starts below the main hero's row of 0.5, so it gets away. That is reported as a
    // death naming the main hero, although the first shots only come in tick 11.
    scene.Send({2, Fix64(-24) / 10});
    scene.RunTo(3);
    ASSERT_THAT(scene.All<OnEnemyDiedEvent>(), SizeIs(1));
    EXPECT_EQ(scene.All<OnEnemyDiedEvent>()[0].HeroId, scene.Hero().EntityId());
}

TEST_F(ShooterTest, BarrelsHurtOnceAndGiveTheirPrize) {
    PropData& barrel = AddProp(PropType::Barrel, {0, 1});
    barrel.DamagePercent = Fix64(1) / 4;
    scene.RunTo(10);
    EXPECT_THAT(scene.All<OnPropCollidedWithHeroEvent>(), SizeIs(testing::Gt(3)));
    // The barrel touches the hero in more than three ticks, but its quarter is taken once: 100 -
    // 25.
    EXPECT_EQ(scene.Hero().HP().Hp, 75);

    // This is the same element as barrel, so it keeps the damage; SpawnProp puts it on the field
    // directly, without the timeline.
    PropData& prize = scene.Data->PropsData[0];
    prize.PrizeType = PropPrizeType::PrizeMinion2;
    hero->Stats->Damage = Fix64Modifiable(Fix64(159) / 10);
    scene.Simulation().EntityPool().SpawnProp({2, 8}, prize);
    scene.RunTo(40);
    EXPECT_THAT(scene.All<OnPropDestroyedEvent>(), SizeIs(1));
    EXPECT_THAT(scene.All<OnHeroShooterSpawnedEvent>(), SizeIs(2));
}

TEST_F(ShooterTest, EveryFenceGivesItsCountOnce) {
    // The ids of props come round; the second fence has the first one's.
    AddProp(PropType::Fence, {0, 1}).HitPoints = 2;
    scene.RunTo(5);
    // A fence gives as many minions as it has hit points, here 2.
    EXPECT_THAT(scene.All<OnHeroShooterSpawnedEvent>(), SizeIs(2));
    // One more fence than there are ids, so an id must come back. The three ticks let each fence
    // reach the hero before the next one appears.
    for (int i = 0; i < GameEntityPool::PropIdsCount; ++i) {
        scene.Pool().SpawnProp({0, 1}, scene.Data->PropsData[0]);
        scene.RunTo(scene.Simulation().Tick() + 3);
    }
    EXPECT_EQ(scene.Pool().HeroesComponents().size(), 89u);
}

TEST_F(ShooterTest, TheTimelineSpawnsInOrder) {
    scene.Data->EnemiesData.push_back(Scene::Enemy());
    scene.Data->EnemiesData[0]->Stats = EnemyStats(100, 100, {10, 1, 2, 1});
    // The list is out of order on purpose: spawns go by their time, and equal times keep the order
    // of the list, so x = 1 comes before x = 2. The key "nobody" has no data and spawns nothing.
    scene.Data->HeroTargetSpawnsData = {{"enemy", 3000, 0, 20},
                                        {"enemy", 1000, 1, 20},
                                        {"nobody", 1000, 0, 20},
                                        {"enemy", 1000, 2, 20},
                                        {"enemy", 500, 0, 30}};
    scene.RunTo(40);
    const auto spawns = scene.All<OnEnemySpawnedEvent>();
    // What starts beyond row 24 enters there later.
    EXPECT_THAT(scene.TicksOf<OnEnemySpawnedEvent>(), ElementsAre(10, 10, 30, 35));
    EXPECT_EQ(spawns[0].InitialPosition, Vec2(1, 20));
    // Due in tick 5 at row 30, it needs 30 ticks for the six rows down to 24, so it is reported in
    // tick 35.
    EXPECT_EQ(spawns[3].InitialPosition, Vec2(0, 24));
}

TEST_F(ShooterTest, TheRunEndsWithEveryEnemy) {
    scene.Data->MatchDuration = 2;
    // Too many hit points to be shot in time, so its death must come from the end of the run.
    scene.Send({0, 12}, Scene::Enemy(1000));
    scene.RunTo(30);
    EXPECT_TRUE(scene.All<OnMatchEndEvent>().at(0).HomeVictory);
    EXPECT_THAT(scene.TicksOf<OnEnemyDiedEvent>(), SizeIs(1));
}

}  // namespace
}  // namespace battle::test
