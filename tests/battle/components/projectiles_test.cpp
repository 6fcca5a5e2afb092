/*
 * Checks what projectiles hit, how long they last and how they move, and that the enemy index
 * overlooks nobody. Enemies mostly come from Standing, so they keep their places and a result
 * depends on the projectile alone. The movement tests build a block with Flight, change what they
 * need, and follow the projectile with PositionAt, which also moves the scene on, so ticks have to
 * be asked for in rising order. A projectile cast in tick 11 starts at the hero's (0, 0.5) unless
 * its movement or origin says otherwise.
 */
#include <gmock/gmock.h>

#include "scene.h"

namespace battle::test {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

// The default of 1000 hit points outlasts the hits of 10 in these tests; those that need a death
// pass a smaller number.
std::shared_ptr<EnemyData> Standing(int64_t hp = 1000) {
    auto enemy = Scene::Enemy(hp);
    enemy->Stats.Speed = Fix64Modifiable(0);
    return enemy;
}

TEST(ProjectileTest, HitsWhatItsShapeTouches) {
    struct Case {
        AttackShapeType Shape;
        Fix64 Value;
        std::vector<int> Hit;
    };
    using enum AttackShapeType;
    // Enemies are one wide. The projectile flies up from (0, 0.5), one unit a tick.
    const Vec2 places[] = {{0, 1}, {0, 9}, {Fix64(9) / 10, 1}, {2, 2}, {Fix64(-6) / 10, 0}};
    // Hit lists the places that are touched. Circle 1 reaches 1 + 0.5 from its centre: place 2 is
    // about 1.03 away from (0, 0.5), place 3 is 2.5 away. Cones open evenly around the flight and
    // go by an enemy's centre: place 3 lies 53 degrees off, which only Cone120 with its 60 to each
    // side covers, and place 2 at 61 degrees just misses it.
    const Case cases[] = {
        {Point, 0, {0}},
        {Line, 0, {0, 1}},
        {Line, 1, {0, 1, 2}},
        {Segment, 1, {0, 4}},
        {Circle, 1, {0, 2, 4}},
        {Trunk, 1, {0, 2}},
        {None, 9, {}},
        {Circle, 20, {0, 1, 2, 3, 4}},
        {Cone60, 20, {0, 1}},
        {Cone90, 20, {0, 1}},
        {Cone120, 20, {0, 1, 3}},
    };
    for (const auto& [shape, value, hit] : cases) {
        SCOPED_TRACE(ToText(shape) + " " + value.ToText());
        Scene scene;
        AttackBlockData block = Shot();
        block.TargetType = AttackTargetType::Up;
        block.Shape = shape;
        block.ShapeValue = value;
        // No limit on the enemies hit, as Circle 20 needs to reach all five.
        block.Penetration = -1;
        block.EndTrigger = AttackEndTriggerType::OnFirstCycle;
        scene.AddHeroWithOneAttack(2, {block});
        for (const Vec2 place : places) scene.Send(place, Standing());
        scene.RunTo(12);
        std::vector<int> ids;
        // Enemy ids count up from 0 in the order of sending, so they can be compared with the
        // indices of places. Equality also demands that nobody is hit twice.
        for (const auto& event : scene.All<OnProjectileHitEnemyEvent>()) ids.push_back(event.TargetId);
        EXPECT_EQ(ids, hit);
    }
}

TEST(ProjectileTest, LosesDamageWithEveryPenetration) {
    Scene scene;
    AttackBlockData block = Shot();
    block.Shape = AttackShapeType::Point;
    block.Penetration = 2;
    block.PenetrationDecayMult = Fix64::Half;
    block.EndTrigger = AttackEndTriggerType::OnMaxPenetration;
    scene.AddHeroWithOneAttack(2, {block});
    for (const int y : {4, 6, 8}) scene.Send({0, y}, Standing());
    scene.RunTo(30);
    std::vector<int> damage;
    for (const auto& event : scene.All<OnProjectileHitEnemyEvent>()) damage.push_back(event.Damage);
    // The second hit does half of the first, 10 * 0.5. Then the limit of two is reached, and the
    // enemy at 8 is spared.
    EXPECT_THAT(damage, ElementsAre(10, 5));
    EXPECT_THAT(scene.All<OnProjectileUnspawnedEvent>(), SizeIs(1));
}

TEST(ProjectileTest, LingersAndHitsAgain) {
    Scene scene;
    AttackBlockData block = Burst();
    block.CollisionType = AttackCollisionType::Multiple;
    block.Delay = Fix64::Half;
    block.Duration = 1;
    block.EndTrigger = AttackEndTriggerType::OnEndDuration;
    scene.AddHeroWithOneAttack(2, {block});
    scene.Send({0, 8}, Standing());
    scene.RunTo(40);
    // Cast in tick 11, it waits half a second until 16 and then hits every other tick. The
    // duration of ten ticks ends with the hit in 26, and the projectile goes one tick later.
    EXPECT_THAT(scene.TicksOf<OnProjectileHitEnemyEvent>(), ElementsAre(16, 18, 20, 22, 24, 26));
    EXPECT_THAT(scene.TicksOf<OnProjectileUnspawnedEvent>(), ElementsAre(27));
}

TEST(EnemyIndexTest, FindsEveryoneWhoReachesIntoAnArea) {
    Scene scene;
    // A fixed seed gives the same places in every run, so a failure can be repeated.
    Rng rng(3);
    // Braces evaluate their values from left to right, which keeps x before y; the arguments of a
    // plain function call have no such order.
    const auto place = [&rng] { return Vec2{rng.Gen(-6, 6), rng.Gen(-8, 40)}; };
    for (int i = 0; i < 200; ++i) {
        auto data = Standing();
        data->Radius = rng.Gen(0, 2);
        scene.Send(place(), data);
    }
    const auto& enemies = scene.Pool().EnemyComponents();
    std::size_t looked = 0;
    for (int i = 0; i < 500; ++i) {
        const Vec2 low = place();
        const Vec2 high = low + Vec2{rng.Gen(), rng.Gen()};
        std::vector<std::size_t> found;
        scene.Pool().EnemyIndex().FindNear(low, high).ForEach([&](std::size_t index) {
            found.push_back(index);
            // True asks for the next candidate; the walk has to go through all of them for the
            // comparison below.
            return true;
        });
        looked += found.size();
        // Compares with a plain search. Clamping the centre into the area gives the area's nearest
        // point, and an enemy reaches in if that is no farther than its radius, touching included.
        // The index may return more than these, but must not miss one.
        for (std::size_t e = 0; e < enemies.size(); ++e) {
            const Vec2 at = enemies[e]->Position();
            const Vec2 nearest{Clamp(at.x, low.x, high.x), Clamp(at.y, low.y, high.y)};
            const Fix64 radius = enemies[e]->Radius();
            if ((nearest - at).MagnitudeSqr() > radius * radius) continue;
            ASSERT_THAT(found, testing::Contains(e));
        }
    }
    // Without this, an index that returns everyone would pass. The bound is 500 * 200 / 5 = 20000,
    // or fewer than 40 of the 200 enemies per search on average.
    EXPECT_LT(looked, 500 * enemies.size() / 5);
}

// ---- Movement

/// Where the only projectile of a battle is after some ticks; it is cast in tick 11.
Vec2 PositionAt(Scene& scene, int tick) {
    scene.RunTo(tick);
    const auto& projectiles = scene.Pool().ProjectileComponents();
    // Far outside the field, so a projectile that is gone fails a comparison and doesn't cause a
    // read from an empty list.
    return projectiles.empty() ? Vec2{-100, -100} : projectiles[0]->Position();
}

// Hits neither use the projectile up nor end it, which leaves its movement to decide where it goes
// and when it disappears.
AttackBlockData Flight(AttackMovementType movement) {
    AttackBlockData block = Shot();
    block.MovementType = movement;
    block.CollisionType = AttackCollisionType::Single;
    block.Penetration = -1;
    block.EndTrigger = AttackEndTriggerType::None;
    return block;
}

TEST(ProjectileMovementTest, FliesStraightUntilItLeavesTheField) {
    Scene scene;
    scene.AddHeroWithOneAttack(2, {Flight(AttackMovementType::Ballistic)});
    scene.Send({0, 12}, Standing());
    EXPECT_EQ(PositionAt(scene, 11), Vec2(0, Fix64::Half));
    // Three ticks at one unit each: 0.5 + 3.
    EXPECT_EQ(PositionAt(scene, 14), Vec2(0, Fix64(7) / 2));
    scene.RunTo(40);
    EXPECT_THAT(scene.All<OnProjectileUnspawnedEvent>(), SizeIs(1));
    // Leaving the field removes the projectile without the End event.
    for (const auto& event : scene.All<OnProjectileLifecycleEvent>()) {
        EXPECT_NE(event.Type, ProjectileLifecycleType::End);
    }
}

TEST(ProjectileMovementTest, BouncesOffTheWalls) {
    Scene scene;
    AttackBlockData block = Flight(AttackMovementType::Bounceable);
    block.EndTrigger = AttackEndTriggerType::OnHitWall;
    scene.AddHeroWithOneAttack(0, {block});
    scene.Send({2, Fix64(45) / 10}, Standing());
    for (int tick = 12; tick < 200; ++tick) {
        const Vec2 position = PositionAt(scene, tick);
        // This also fails if the projectile has vanished, because PositionAt then gives an x of
        // -100. So OnHitWall must not end a projectile that bounces.
        ASSERT_LE(Abs(position.x), Fix64(5) / 2);
        ASSERT_LE(position.y, Fix64(25) / 2);
        // It starts at 0.5, below the lower wall, so that bound only holds once it has climbed
        // past it.
        if (tick > 20) {
            ASSERT_GE(position.y, Fix64(2));
        }
    }
}

TEST(ProjectileMovementTest, WaitsWhereItHits) {
    Scene scene;
    scene.AddHeroWithOneAttack(2, {Flight(AttackMovementType::CollidingWait)});
    scene.Send({0, 4}, Standing());
    // The enemy attacks once a second.
    const auto hit = [&] { return scene.TicksOf<OnProjectileHitEnemyEvent>(); };
    while (hit().empty()) scene.RunTo(scene.Simulation().Tick() + 1);
    // The wait is counted from the first hit: ten ticks in place, the enemy's attack interval, and
    // in the eleventh it flies on upwards.
    const int tick = hit()[0];
    const Vec2 place = PositionAt(scene, tick);
    EXPECT_EQ(PositionAt(scene, tick + 10), place);
    EXPECT_GT(PositionAt(scene, tick + 11).y, place.y);
}

TEST(ProjectileMovementTest, LandsWhenItShould) {
    Scene scene;
    AttackBlockData block = Flight(AttackMovementType::Parabolic);
    block.Duration = 1;
    block.TargetType = AttackTargetType::Up;
    scene.AddHeroWithOneAttack(2, {block});
    scene.Send({2, 12}, Standing());
    EXPECT_EQ(PositionAt(scene, 12).y - Fix64::Half, Fix64(4) / 10);
    // The way is covered evenly, 0.4 in each of the ten ticks that a duration of 1 lasts.
    EXPECT_EQ(PositionAt(scene, 21).y - Fix64::Half, Fix64(4) / 10 * 10);

    // Without time to fly there is no projectile, but the attack goes on.
    Scene instant;
    // Half a tick, too short for even one step.
    block.Duration = Fix64(5) / 100;
    instant.AddHeroWithOneAttack(2, {block});
    instant.Send({2, 12}, Standing());
    instant.RunTo(20);
    EXPECT_THAT(instant.All<OnProjectileSpawnedEvent>(), IsEmpty());
    EXPECT_THAT(instant.All<OnAttackEvent>(), SizeIs(1));
}

TEST(ProjectileMovementTest, FollowsOneTargetAfterTheOther) {
    Scene scene;
    scene.AddHeroWithOneAttack(2, {Flight(AttackMovementType::TargetFollow)});
    // Ten hit points are just one hit, so each target dies at once and the projectile has to look
    // for another.
    scene.Send({0, 4}, Standing(10));
    scene.Send({1, 5}, Standing(10));
    scene.Send({0, 9}, Standing(10));
    EXPECT_EQ(PositionAt(scene, 11), Vec2(0, 4));
    // It jumps onto its target and doesn't fly there at one unit a tick. This hop is about 1.4
    // long, while the next, from (1, 5) to (0, 9), would be about 4.1.
    EXPECT_EQ(PositionAt(scene, 12), Vec2(1, 5));
    // The last one is too far away.
    scene.RunTo(15);
    EXPECT_THAT(scene.All<OnProjectileUnspawnedEvent>(), SizeIs(1));
    EXPECT_EQ(scene.Pool().EnemyCount(), 1);
}

TEST(ProjectileMovementTest, HopsToWhatItHasntHitYet) {
    Scene scene;
    scene.AddHeroWithOneAttack(2, {Flight(AttackMovementType::TargetFollowDelay)});
    // These enemies survive, so the projectile must remember whom it has hit or it would go back
    // to a nearer one.
    scene.Send({0, 4}, Standing());
    scene.Send({1, 5}, Standing());
    scene.Send({0, 9}, Standing());
    EXPECT_EQ(PositionAt(scene, 21), Vec2(0, 4));
    EXPECT_EQ(PositionAt(scene, 22), Vec2(1, 5));
    // The hops are 11 ticks apart, in 22 and 33. The distance of about 4.1 that ends TargetFollow
    // is no hindrance here, and with nobody new left it stays with the last enemy.
    EXPECT_EQ(PositionAt(scene, 33), Vec2(0, 9));
    EXPECT_EQ(PositionAt(scene, 200), Vec2(0, 9));
}

TEST(ProjectileTest, AnUltimateGathersTheHerosShots) {
    Scene scene;
    AttackBlockData shot = Flight(AttackMovementType::Static);
    // The shot neither moves nor hits by itself, so any change of its place is the work of the
    // ultimate.
    shot.CollisionType = AttackCollisionType::None;
    AttackBlockData ultimate = shot;
    ultimate.CustomBehaviourType = AttackCustomBehaviourType::DorianUlt;
    ultimate.OriginType = AttackOriginType::Target;
    HeroData& hero = scene.AddHeroWithOneAttack(2, {shot, ultimate});
    hero.InitialEnergy = 100;
    // Splits the two blocks: the normal attack casts the shot, and only the ultimate casts the
    // other.
    hero.AutoAttackChain->SetBlockIds({0});
    hero.UltimateChain->SetBlockIds({1});
    scene.Send({0, Fix64(13) / 2}, Standing());
    scene.RunTo(20);
    scene.Simulation().InputUltimate(scene.Hero().EntityId());
    // Six units in six steps, and one more because the pull starts at once.
    EXPECT_EQ(PositionAt(scene, 21).y, Fix64(3) / 2);
    EXPECT_EQ(PositionAt(scene, 26).y, Fix64(13) / 2);
    scene.RunTo(30);
    EXPECT_THAT(scene.TicksOf<OnProjectileUnspawnedEvent>(), SizeIs(1));
    // Two projectiles were cast, the shot and the ultimate, and one of them is gone after the
    // pull.
    EXPECT_EQ(scene.Pool().ProjectileComponents().size(), 1u);
}

}  // namespace
}  // namespace battle::test
