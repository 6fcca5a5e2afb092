/*
 * Checks how heroes fight: when they attack, whom they choose, how an attack spreads, repeats and
 * leads to the next block, and how energy is gained and spent. Each test gives heroes to a Scene,
 * with attack blocks where they matter, adds enemies, and runs to a tick at which the events show
 * the result. Blocks are adjusted before they are handed over with the hero. With a target present
 * from the start, the first attack comes in tick 11, and many expected ticks build on that.
 */
#include <gmock/gmock.h>

#include "battle/components/heroes/hero_energy_component.h"
#include "scene.h"

namespace battle::test {
namespace {

using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

TEST(BattleTest, HeroesBeatTheWaves) {
    Scene scene;
    // Silences the scene's own portal, so that only the samples below count towards the damage.
    scene.Data->EnemyPortalsData[0].NumberOfEnemies = 0;
    scene.AddHero(1);
    scene.AddHero(3);
    std::vector<EnemySampleData> samples;
    samples.emplace_back(Scene::Enemy(30), nullptr, 1, 0, 1000, 3);
    samples.emplace_back(Scene::Enemy(20), nullptr, 2, 500, 1000, 2);
    scene.Data->EnemyPortalsData[2] = EnemyPortalData({0, Fix64(27) / 2}, std::move(samples));
    scene.RunTo(10000);

    const auto ends = scene.All<OnMatchEndEvent>();
    ASSERT_THAT(ends, SizeIs(1));
    EXPECT_TRUE(ends[0].HomeVictory);
    // Three enemies of 30 and two of 20 hit points: 90 + 40.
    EXPECT_EQ(ends[0].TotalDamageHome, 130);
    // Two heroes of 100 on top of the scene's 500, so no enemy got through to do damage.
    EXPECT_EQ(ends[0].BaseHPHome, 700);
    // Counted from zero: the second of two waves.
    EXPECT_EQ(ends[0].WaveIndex, 1);
}

TEST(HeroTest, AttacksOnItsRateWhenThereIsATarget) {
    Scene scene;
    scene.AddHero(2);
    // A rate of zero means no attacks at all, so the attack events below belong to the first hero
    // alone.
    scene.AddHero(1).Stats->AttacksPerSec = Fix64Modifiable(0);
    scene.RunTo(15);
    EXPECT_THAT(scene.All<OnAttackEvent>(), IsEmpty());
    scene.Send({0, 12}, Scene::Enemy(10000));
    scene.RunTo(40);
    // More than ten ticks lie between two attacks.
    EXPECT_THAT(scene.TicksOf<OnAttackEvent>(), ElementsAre(16, 27, 38));
    // Each of the three attacks brings 70.
    EXPECT_EQ(scene.Hero(0).Energy(), Fix64(3 * 70));
    // The last attack was in tick 38, and two ticks of 0.1 have passed since: 1 - 0.2.
    EXPECT_EQ(scene.Hero(0).Cooldown(), Fix64(8) / 10);
}

TEST(HeroTest, GainsEnergyFromItsKillsAndSpendsItOnTheUltimate) {
    Scene scene;
    // InitialEnergy is a percentage: 100 fills the bar of 1000.
    scene.AddHeroWithOneAttack(2, {Burst()}).InitialEnergy = 100;
    scene.AddHeroWithOneAttack(4, {Shot()});
    EXPECT_EQ(scene.Hero().Energy(), Fix64(1000));
    // Both heroes ask, but only a full bar is spent. Tick 1 is too early for a normal attack, so a
    // single attack event means a single ultimate.
    scene.Simulation().InputUltimate(scene.Hero().EntityId());
    scene.Simulation().InputUltimate(scene.Hero(1).EntityId());
    auto data = Scene::Enemy(10);
    data->Stats = EnemyStats(100, 10, {10, 1, 1, 1});
    scene.Send({0, 8}, data);
    scene.RunTo(1);
    // The other hero's bar isn't full. A kill is worth 15 for every 50 hit points.
    ASSERT_THAT(scene.All<OnAttackEvent>(), SizeIs(1));
    // The ultimate empties the bar before its kill pays, so nothing of the 1000 is left in the
    // sum: 100 / 50 * 15 = 30.
    EXPECT_EQ(scene.Hero().Energy(), Fix64(30));
    EXPECT_EQ(scene.Hero(1).Energy(), Fix64(0));
    HeroEnergyComponent& energy = scene.Hero().EnergyComponent();
    // The first call fills the bar and drops the excess; the second finds it full, so the count of
    // fillings stays at 1.
    energy.Add(5000);
    energy.Add(5000);
    EXPECT_EQ(energy.Energy(), Fix64(1000));
    EXPECT_EQ(energy.EnergyFullCount(), 1);
}

TEST(HeroAttackTest, SpreadsAndRepeatsItsProjectiles) {
    struct Case {
        AttackDisplacementType Displacement;
        AttackTargetType Target;
        int MultiCast;
        // Degrees and X hold one entry per projectile of a single cast, in the order of spawning.
        // With Angle20 and two projectiles the target type matters: Up spreads them evenly around
        // the middle, while an aimed attack keeps the first one on its target.
        std::vector<int> Degrees;
        std::vector<Fix64> X;
    };
    using enum AttackDisplacementType;
    const Case cases[] = {
        {Angle10, AttackTargetType::ClosestWall, 3, {0, 10, -10}, {0, 0, 0}},
        {Angle20, AttackTargetType::Up, 2, {-10, 10}, {0, 0}},
        {Angle20, AttackTargetType::ClosestWall, 2, {0, 20}, {0, 0}},
        {None, AttackTargetType::Up, 3, {0, -6, 6}, {0, 0, 0}},
        {Triangular3lane, AttackTargetType::ClosestWall, 3, {0, 0, 0}, {0, 1, -1}},
    };
    for (const Case& cast : cases) {
        SCOPED_TRACE(ToText(cast.Displacement));
        Scene scene;
        AttackBlockData block = Shot();
        block.DisplacementType = cast.Displacement;
        block.TargetType = cast.Target;
        block.MultiCast = cast.MultiCast;
        // The whole spread is cast twice, the second time one tick later. That is why the expected
        // values repeat after count entries.
        block.ReCast = 2;
        scene.AddHeroWithOneAttack(2, {block});
        scene.Send({0, 12}, Scene::Enemy(10000));
        // The projectiles still have to be in flight here, since the pool is read and not the
        // events.
        scene.RunTo(20);
        const auto& projectiles = scene.Pool().ProjectileComponents();
        const auto count = static_cast<std::size_t>(cast.MultiCast);
        ASSERT_EQ(projectiles.size(), 2 * count);
        for (std::size_t i = 0; i < 2 * count; ++i) {
            const ProjectileData& data = projectiles[i]->Data();
            EXPECT_EQ(data.MultiCastRotation, Fix64::Deg2Rad * cast.Degrees[i % count]);
            EXPECT_EQ(data.OriginPos.x, cast.X[i % count]);
        }
        std::vector<int> ticks(count, 11);
        ticks.insert(ticks.end(), count, 12);
        EXPECT_EQ(scene.TicksOf<OnProjectileSpawnedEvent>(), ticks);
    }
}

TEST(HeroAttackTest, GoesOnToTheNextBlockWhenItsTriggerComes) {
    // Gives the tick of the second block's attack, or 0 if it never came. Both returns have to be
    // int for the lambda's type to be deduced.
    const auto secondBlockTick = [](AttackNextTriggerType trigger) {
        Scene scene;
        AttackBlockData first = Burst();
        first.NextTrigger = trigger;
        first.DamageMult = 2;
        AttackBlockData second = Burst();
        second.DamageMult = Fix64::Half;
        second.RangeType = AttackRangeType::HitAround1;
        second.OriginType = AttackOriginType::PreviousHit;
        scene.AddHeroWithOneAttack(2, {first, second});
        const EnemyComponent& enemy = scene.Send({0, 8}, Scene::Enemy(20));
        // Half a unit from the first enemy, so it is hit by both bursts but survives them. Its hit
        // points therefore show the damage of the second block, which starts from where the first
        // one hit.
        const EnemyComponent& other = scene.Send({0, Fix64(85) / 10}, Scene::Enemy(100));
        scene.RunTo(30);
        EXPECT_FALSE(enemy.IsAlive());
        const auto attacks = scene.All<OnAttackEvent>();
        if (attacks.size() < 2) return 0;
        EXPECT_FALSE(attacks[1].IsFirstChainBlock);
        // Twice the damage of the first block, times a half.
        EXPECT_EQ(other.HP().Hp, 100 - 20 - 10);
        return scene.TicksOf<OnAttackEvent>()[1];
    };
    // The first block deals 10 * 2 = 20 and kills in tick 11. OnKill goes on within that tick,
    // OnKillDelay five ticks later, and the other two triggers don't come at all.
    EXPECT_EQ(secondBlockTick(AttackNextTriggerType::OnKill), 11);
    EXPECT_EQ(secondBlockTick(AttackNextTriggerType::OnKillDelay), 16);
    EXPECT_EQ(secondBlockTick(AttackNextTriggerType::OnHitWall), 0);
    EXPECT_EQ(secondBlockTick(AttackNextTriggerType::Delay), 0);
}

TEST(HeroAttackTest, ChoosesItsTarget) {
    struct Case {
        AttackTargetType Type;
        int Chosen;
    };
    using enum AttackTargetType;
    // 0: strong and near the hero; 1: the lowest; 2: weak; 3: as weak, nearer.
    const std::pair<Vec2, int> places[] = {{{2, 4}, 50}, {{-2, 3}, 30}, {{-1, 9}, 10}, {{1, 8}, 10}};
    // Chosen is an index into places, and -1 means that nothing is cast. For LowestHP, enemies 2
    // and 3 tie at 10, and the nearer one wins. There is no boss here, so Boss finds nobody and
    // doesn't fall back on another enemy.
    for (const auto& [type, chosen] : {Case{ClosestWall, 1}, Case{ClosestHero, 0}, Case{HighestHP, 0},
                                       Case{LowestHP, 3}, Case{Last, 3}, Case{Boss, -1}, Case{None, -1}}) {
        SCOPED_TRACE(ToText(type));
        Scene scene;
        AttackBlockData block = Burst();
        block.TargetType = type;
        scene.AddHeroWithOneAttack(4, {block});
        std::vector<Vec2> positions;
        for (const auto& [position, hp] : places) {
            auto data = Scene::Enemy(hp);
            // Standing still keeps the enemies exactly on their places until tick 11, so positions
            // can be compared for equality.
            data->Stats.Speed = Fix64Modifiable(0);
            scene.Send(position, data);
        }
        scene.RunTo(11);
        const auto spawned = scene.All<OnProjectileSpawnedEvent>();
        if (chosen < 0) {
            EXPECT_THAT(spawned, IsEmpty());
        } else {
            ASSERT_THAT(spawned, SizeIs(1));
            EXPECT_EQ(spawned[0].TargetPosition, places[chosen].first);
        }
    }
}

TEST(HeroAttackTest, PrefersABossNearby) {
    Scene scene;
    AttackBlockData block = Burst();
    // By hit points alone the enemy with 10 would be chosen over the boss with 1000.
    block.TargetType = AttackTargetType::LowestHP;
    HeroData& hero = scene.AddHeroWithOneAttack(2, {block});
    BitmaskBig tiles(TileUtils::TileMaxValue);
    // The half range is cut down to one tile. The boss stands at y = 6 with a radius of 2, so its
    // outline comes down to 6 - 2 = 4, just into that tile.
    tiles.AddBit(TileUtils::CoordToTile(0, 4));
    hero.HalfRange = std::make_shared<TileRange>(hero.InitialPosition, tiles);
    scene.Send({1, 3}, Scene::Enemy(10));
    auto boss = Scene::Enemy(1000);
    boss->IsBoss = true;
    boss->Radius = 2;
    boss->Stats.Speed = Fix64Modifiable(0);
    // Only the lower end of its outline is near.
    scene.Send({0, 6}, boss).SetIsInvincible(true);
    scene.RunTo(11);
    ASSERT_THAT(scene.All<OnProjectileSpawnedEvent>(), SizeIs(1));
    // The aim is at the boss's centre, not at the part that is in range, and being invincible
    // doesn't rule it out.
    EXPECT_EQ(scene.All<OnProjectileSpawnedEvent>()[0].TargetPosition, Vec2(0, 6));
}

TEST(HeroAttackTest, AimsAheadOfAWalkingTarget) {
    Scene scene;
    scene.AddHeroWithOneAttack(0, {Shot()});
    const EnemyComponent& enemy = scene.Send({2, 8});
    scene.RunTo(60);
    // A single hit of 10 out of 100. A shot at where the enemy stood when it was fired would have
    // been late.
    EXPECT_EQ(enemy.HP().Hp, 90);

    // As fast as the target and at its height: aims at where it is.
    Scene level;
    HeroData& hero = level.AddHeroWithOneAttack(0, {Shot()});
    // The target walks 0.1 a tick, from 1.6 down to 0.5 in 11 ticks, which is the hero's own
    // height. At equal speeds no meeting point exists then, and the attack must come all the same.
    hero.Stats->AttackSpeed = Fix64Modifiable(1);
    level.Send({2, Fix64(16) / 10});
    level.RunTo(11);
    ASSERT_THAT(level.All<OnAttackEvent>(), SizeIs(1));
}

}  // namespace
}  // namespace battle::test
