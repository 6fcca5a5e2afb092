/*
 * Checks enemies tick by tick: how they walk and attack, what status effects and abilities do to
 * them, how portals send them and what changes in PvP. A test sets up a Scene, changes its data
 * before the first tick, lets it run to a given tick with RunTo() and then reads the enemy itself
 * or the events with their ticks. Ten ticks make a second. Most effects come from a hero that
 * attacks once, in tick 11, so the expected ticks count from there.
 */
#include <gmock/gmock.h>

#include "battle/components/enemies/enemy_effect_component.h"
#include "scene.h"

namespace battle::test {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

std::shared_ptr<EnemyData> EnemyWith(EnemyAbilityData ability, int64_t hp = 100) {
    auto enemy = Scene::Enemy(hp);
    // The 1 is the number of elements: make_shared can't pass on a braced list, so the vector is
    // made as one copy of the ability.
    enemy->Abilities = std::make_shared<const std::vector<EnemyAbilityData>>(1, std::move(ability));
    return enemy;
}

/// A hero whose only attack, in tick 11, leaves an effect.
void AddHeroWithEffect(Scene& scene, AttackEffectType type, Fix64 duration, Fix64 value, Fix64 shapeValue = 1) {
    AttackBlockData burst = Burst();
    burst.ShapeValue = shapeValue;
    burst.Effects = {{type, 1, duration, value}};
    scene.AddHeroWithOneAttack(2, {burst});
}

TEST(EnemyTest, WalksToItsStopLineAndAttacksOnItsCooldown) {
    Scene scene;
    auto data = Scene::Enemy();
    // Damage 10, a cooldown of 3/2 seconds, which gives the 15 ticks between attacks, speed 1,
    // which is a tenth of a unit per tick, and a range of a half.
    data->Stats = EnemyStats(100, 100, {10, Fix64(3) / 2, 1, Fix64::Half});
    const EnemyComponent& enemy = scene.Send({0, 3}, data);
    scene.RunTo(45);

    // It stops half a unit, its range, before the barrier's row, after ten steps of a tenth of a unit.
    EXPECT_EQ(enemy.Position(), Vec2(0, 2));
    EXPECT_THAT(scene.TicksOf<OnEnemyReachTargetPositionEvent>(), SizeIs(1));
    const int reached = scene.TicksOf<OnEnemyReachTargetPositionEvent>()[0];
    EXPECT_THAT(scene.TicksOf<OnEnemyPrepAttackEvent>(), ElementsAre(reached, reached + 15, reached + 30));
    // An attack is prepared on arrival but lands only a cooldown later, so three preparations make
    // just two hits by tick 45.
    EXPECT_THAT(scene.TicksOf<OnBarrierHitEvent>(), ElementsAre(reached + 15, reached + 30));
    EXPECT_EQ(scene.Barrier().Hp(), 500 - 2 * 10);
}

TEST(EnemyTest, ZigzagsBetweenTheSides) {
    Scene scene;
    auto data = Scene::Enemy();
    data->PathType = EnemyPathType::Zigzag;
    const EnemyComponent& enemy = scene.Send({Fix64(12) / 5, 13}, data);
    // Read before the first tick, so that the same amount with the other sign proves a turn and
    // not a new speed.
    const Fix64 sideways = enemy.Velocity().x;
    scene.RunTo(5);
    // The seed sends it to the right, where the side is near.
    EXPECT_GT(sideways, Fix64::Zero);
    EXPECT_EQ(enemy.Velocity().x, -sideways);
}

TEST(EnemyTest, ShieldsAbsorbHitsWithoutChance) {
    Scene scene;
    // Ten attacks a second are one in every tick, so the shield's two hits are soon used up.
    scene.AddHero(2, {Burst()}).Stats->AttacksPerSec = Fix64Modifiable(10);
    const EnemyComponent& enemy = scene.Send({0, 8}, EnemyWith({EnemyAbilityType::Shield, 2, {}}));
    // An absorbed hit must not draw a random number, as that would shift every later draw of the
    // simulation.
    const uint64_t chance = scene.Simulation().Rng().CurrentValue();
    scene.RunTo(13);
    EXPECT_EQ(enemy.HP().Hp, 100);
    EXPECT_EQ(scene.Simulation().Rng().CurrentValue(), chance);
    EXPECT_THAT(scene.All<OnProjectileHitShieldEnemyEvent>(), SizeIs(2));
    EXPECT_THAT(scene.TicksOf<OnEnemyAbilityStopEvent>(), ElementsAre(13));
    scene.RunTo(15);
    // The first hit after the shield is gone takes the usual 10.
    EXPECT_EQ(enemy.HP().Hp, 90);
}

TEST(EnemyTest, LeavesAfterItsDeathAndItsIdRests) {
    Scene scene;
    scene.AddHeroWithOneAttack(2, {Burst()});
    const int16_t id = scene.Send({0, 8}, Scene::Enemy(10)).EntityId();
    scene.RunTo(12);
    EXPECT_THAT(scene.TicksOf<OnEnemyDiedEvent>(), ElementsAre(11));
    EXPECT_THAT(scene.All<OnEnemyUnspawnEvent>(), SizeIs(1));
    // The removal carries the tick of the spawn.
    EXPECT_THAT(scene.TicksOf<OnEnemyRemovedEvent>(), ElementsAre(0));
    EXPECT_EQ(scene.Pool().EnemyCount(), 0);
    // The freed id isn't given out again at once; the next enemy gets the following one.
    EXPECT_EQ(scene.Send({0, 8}).EntityId(), id + 1);
}

// ---- Status effects

TEST(EnemyEffectTest, BurnsEveryOtherTick) {
    Scene scene;
    // One second is ten ticks, and a burn in every other one makes five. Each takes a fifth of the
    // hero's damage, which is set to 50 below.
    AddHeroWithEffect(scene, AttackEffectType::Burn, 1, Fix64(2) / 10);
    scene.Data->HeroesData[0]->Stats->Damage = Fix64Modifiable(50);
    scene.Send({0, 8}, Scene::Enemy(1000));
    scene.RunTo(30);
    std::vector<std::pair<int64_t, int>> burns;
    const auto hits = scene.All<OnEnemyReceiveDamageEvent>();
    const auto ticks = scene.TicksOf<OnEnemyReceiveDamageEvent>();
    for (std::size_t i = 0; i < hits.size(); ++i) {
        // Leaves out the hit of the burst itself, which is no status effect.
        if (hits[i].IsStatusEffect) burns.emplace_back(ticks[i], hits[i].Damage);
    }
    // A fifth isn't exact: a fifth of 50 is a little less than 10.
    using Burn = std::pair<int64_t, int>;
    EXPECT_THAT(burns, ElementsAre(Burn(12, 9), Burn(14, 9), Burn(16, 9), Burn(18, 9), Burn(20, 9)));
    EXPECT_THAT(scene.TicksOf<OnEnemyEffectStopEvent>(), ElementsAre(22));
}

TEST(EnemyEffectTest, ChangesAValueWhileItLasts) {
    struct Case {
        AttackEffectType Type;
        Fix64 (*Value)(EnemyComponent&);
        int Percent;
    };
    // The values are scaled so that each is 1 without an effect. All effects come with strength 1
    // against a resistance of 50, so half is left: speed and damage fall to 0.5, and the damage
    // taken rises to 1.5.
    const Case cases[] = {
        {AttackEffectType::Slow, [](EnemyComponent& enemy) { return enemy.Stats().Speed.Value(); }, 50},
        {AttackEffectType::DmgReduction, [](EnemyComponent& enemy) { return enemy.Stats().Damage.Value() / 10; }, 50},
        {AttackEffectType::Vulnerability, [](EnemyComponent& enemy) { return enemy.DamageTakenMultiplier().Value(); },
         150},
    };
    for (const Case& effect : cases) {
        SCOPED_TRACE(ToText(effect.Type));
        Scene scene;
        AddHeroWithEffect(scene, effect.Type, 1, 1);
        auto data = Scene::Enemy();
        data->EffectResist =
            std::make_shared<const std::vector<std::pair<AttackEffectType, int>>>(1, std::pair(effect.Type, 50));
        EnemyComponent& enemy = scene.Send({0, 8}, data);
        // The effect begins in tick 11 and lasts ten ticks: it still holds in tick 21 and is gone
        // in tick 22. Resistance doesn't shorten it here.
        scene.RunTo(21);
        EXPECT_EQ(effect.Value(enemy), Fix64(effect.Percent) / 100);
        scene.RunTo(22);
        EXPECT_EQ(effect.Value(enemy), Fix64(1));
        // The hit that brings a vulnerability already profits from it.
        EXPECT_EQ(enemy.HP().Hp, effect.Type == AttackEffectType::Vulnerability ? 85 : 90);
    }
}

TEST(EnemyEffectTest, HoldsTheEnemy) {
    for (const auto type : {AttackEffectType::Stun, AttackEffectType::Freeze, AttackEffectType::Paralyze}) {
        SCOPED_TRACE(ToText(type));
        Scene scene;
        AddHeroWithEffect(scene, type, 3, 0);
        auto data = Scene::Enemy();
        // For these effects resistance takes from the time and not from the strength: 40 percent
        // off 30 ticks leaves 18.
        data->EffectResist =
            std::make_shared<const std::vector<std::pair<AttackEffectType, int>>>(1, std::pair(type, 40));
        const EnemyComponent& enemy = scene.Send({0, 8}, data);
        scene.RunTo(11);
        const Vec2 held = enemy.Position();
        // 18 ticks are left of 30; the effect stops in the update after the last, when the enemy has already waited.
        scene.RunTo(11 + 18 + 1);
        EXPECT_EQ(enemy.Position(), held);
        EXPECT_THAT(scene.All<OnEnemyEffectStopEvent>(), SizeIs(1));
        scene.RunTo(11 + 18 + 2);
        EXPECT_LT(enemy.Position().y, held.y);
    }
}

TEST(EnemyEffectTest, ImmuneEnemiesDontNotice) {
    Scene scene;
    AddHeroWithEffect(scene, AttackEffectType::Freeze, 3, 0);
    auto data = Scene::Enemy();
    // Full resistance stops the effect before it starts, so there isn't even an event for one of
    // no length.
    data->EffectResist = std::make_shared<const std::vector<std::pair<AttackEffectType, int>>>(
        1, std::pair(AttackEffectType::Freeze, 100));
    scene.Send({0, 8}, data);
    scene.RunTo(12);
    EXPECT_THAT(scene.All<OnEnemyEffectStartEvent>(), IsEmpty());
}

TEST(EnemyEffectTest, PushesAndPulls) {
    Scene scene;
    AddHeroWithEffect(scene, AttackEffectType::Knockback, 1, 2);
    auto data = Scene::Enemy();
    // The third of the inner values is the speed. At 0 the enemy doesn't walk, so all movement
    // comes from the effect.
    data->Stats = EnemyStats(100, 100, {10, 1, 0, Fix64::Half});
    const EnemyComponent& enemy = scene.Send({0, 8}, data);
    scene.RunTo(12);
    // Compared in raw units, since the first step must be exact: twice the constant, for a
    // strength of 2.
    EXPECT_EQ(enemy.Position().y.Raw(), (Fix64(8) + 2 * Constants::EnemyForceToFirstTerm).Raw());
    scene.RunTo(17);
    // The steps add up to 2 units, from 8 to 10. The division allows the sum to be off by less
    // than 100 raw units either way.
    EXPECT_EQ((enemy.Position().y - 10).Raw() / 100, 0);

    Scene pull;
    AddHeroWithEffect(pull, AttackEffectType::PullForce, 1, 90, 4);
    const EnemyComponent& lowest = pull.Send({0, 8}, data);
    const EnemyComponent& pulled = pull.Send({0, 9}, data);
    // The enemy that was hit stays in its place; the other is drawn towards it but doesn't reach
    // it.
    pull.RunTo(30);
    EXPECT_EQ(lowest.Position(), Vec2(0, 8));
    EXPECT_LT(pulled.Position().y, Fix64(9));
    EXPECT_GT(pulled.Position().y, Fix64(8));

    // An area without a size pulls nobody.
    Scene point;
    AddHeroWithEffect(point, AttackEffectType::PullForce, 1, 90, 0);
    const EnemyComponent& left = point.Send({0, 8}, data);
    point.RunTo(30);
    EXPECT_EQ(left.Position(), Vec2(0, 8));
    EXPECT_THAT(point.All<OnEnemyEffectStopEvent>(), SizeIs(1));
}

TEST(EnemyEffectTest, TauntedEnemiesAttackTheProjectile) {
    // Also one that has left the field meanwhile.
    for (const auto endTrigger : {AttackEndTriggerType::OnHpZero, AttackEndTriggerType::OnFirstCycle}) {
        SCOPED_TRACE(ToText(endTrigger));
        Scene scene;
        AttackBlockData decoy = Burst();
        decoy.OriginType = AttackOriginType::Hero;
        decoy.ShapeValue = 8;
        decoy.Effects = {{AttackEffectType::Taunt, 1, 100, 0}};
        // Gives the decoy the 15 hit points that the end of the test counts on: the first attack
        // leaves 5, the second finishes it.
        decoy.HpMult = Fix64(15) / 100;
        decoy.EndTrigger = endTrigger;
        scene.AddHeroWithOneAttack(2, {decoy});
        const EnemyComponent& enemy = scene.Send({0, 5});
        scene.RunTo(11);
        const auto decoyId = scene.All<OnProjectileSpawnedEvent>().at(0).EntityId;
        EXPECT_EQ(enemy.CurrentTarget().EntityId(), decoyId);
        // 15 hit points last for two attacks of 10.
        scene.RunTo(40);
        ASSERT_THAT(scene.All<OnEnemyAttackEvent>(), SizeIs(2));
        EXPECT_EQ(scene.All<OnEnemyAttackEvent>()[0].TargetId, decoyId);
        EXPECT_EQ(enemy.CurrentTarget().EntityId(), scene.Barrier().EntityId());
        scene.RunTo(120);
        // The enemy arrives twice, first at the decoy and then at the barrier.
        EXPECT_THAT(scene.All<OnEnemyReachTargetPositionEvent>(), SizeIs(2));
        EXPECT_LT(scene.Barrier().Hp(), 600);
    }
}

// ---- Abilities

TEST(EnemyAbilityTest, HealsHalfOfItselfOnce) {
    Scene scene;
    // More hit points than a Fix64 can hold.
    constexpr int64_t Max = 10'000'000'000;
    EnemyComponent& enemy = scene.Send({0, 13}, EnemyWith({EnemyAbilityType::AutoHeal, 50, {}}, Max));
    scene.RunTo(5);
    // This is 49 percent, just under the half at which the healing starts, so it begins in the
    // next tick.
    enemy.HP().Hp = Max / 2 - Max / 100;
    scene.RunTo(6);
    const Fix64 y = enemy.Position().y;
    scene.RunTo(56);
    // The enemy stands still while it heals, from tick 6 to tick 56.
    EXPECT_EQ(enemy.Position().y, y);
    // A tenth isn't exact, so each of the five times brings a point more.
    EXPECT_EQ(enemy.HP().Hp, Max - Max / 100 + 5);
    EXPECT_THAT(scene.TicksOf<OnEnemyAbilityStartEvent>(), ElementsAre(6));
    EXPECT_THAT(scene.TicksOf<OnEnemyAbilityStopEvent>(), ElementsAre(56));
    // One hit point is far below half again, but the ability is used up: the enemy walks on and
    // gains nothing.
    enemy.HP().Hp = 1;
    scene.RunTo(70);
    EXPECT_LT(enemy.Position().y, y);
    EXPECT_EQ(enemy.HP().Hp, 1);
}

TEST(EnemyAbilityTest, BoostsItsSpeedForTwentyTicks) {
    Scene scene;
    const EnemyComponent& enemy = scene.Send({0, 13}, EnemyWith({EnemyAbilityType::SpeedBoost, 50, {}}));
    int boosted = 0;
    // Counts the boosted ticks one by one, so the test doesn't depend on when the boost begins.
    // The speed is 1 without it and 3/2 with it.
    for (int tick = 1; tick <= 110; ++tick) {
        scene.RunTo(tick);
        if (enemy.Stats().Speed == Fix64(3) / 2) ++boosted;
    }
    EXPECT_EQ(boosted, 20);
}

TEST(EnemyAbilityTest, BringsOthers) {
    // The abilities hold plain pointers to this enemy, so it is declared before both scenes and
    // outlives them.
    const auto child = Scene::Enemy(5);
    Scene scene;
    scene.AddHeroWithOneAttack(2, {Burst()});
    // The empty entry between the two children is passed over, so three entries bring two enemies.
    scene.Send({0, 8}, EnemyWith({EnemyAbilityType::DeathSpawn, 0, {child.get(), nullptr, child.get()}}, 10));
    scene.RunTo(11);
    // The new ones are there in the tick of the death, the dead one still is.
    EXPECT_THAT(scene.TicksOf<OnEnemyDynamicSpawnedEvent>(), ElementsAre(11, 11));
    EXPECT_EQ(scene.Pool().EnemyCount(), 3);

    Scene interval;
    interval.Send({0, 13}, EnemyWith({EnemyAbilityType::IntervalSpawn, 0, {child.get()}}));
    interval.RunTo(100);
    // The second one comes 41 ticks after the first, just as the first came in tick 41.
    EXPECT_THAT(interval.TicksOf<OnEnemyDynamicSpawnedEvent>(), ElementsAre(41, 82));
}

// ---- Portals and PvP

TEST(EnemyPortalTest, SpawnsOnItsTimetableAndWaitsWhenTheFieldIsFull) {
    const auto spawnTicks = [](int crowd) {
        Scene scene;
        std::vector<EnemySampleData> samples;
        // The times are in milliseconds: the first enemy after 2000, or 20 ticks, and the three of
        // them 500, or 5 ticks, apart.
        samples.emplace_back(Scene::Enemy(), nullptr, 1, 2000, 500, 3);
        scene.Data->EnemyPortalsData[1] = EnemyPortalData({-1, Fix64(27) / 2}, std::move(samples));
        auto crowded = Scene::Enemy();
        // Each gets its own copy of the data. Enemies sent this way raise no OnEnemySpawnedEvent,
        // so the list returned holds only those from the portal.
        for (int i = 0; i < crowd; ++i) scene.Send({0, 10}, crowded->Clone());
        scene.RunTo(60);
        // There are no heroes to make room, so on a full field the portal can't finish its wave
        // either.
        EXPECT_EQ(scene.TicksOf<OnEnemyPortalFinishWaveEvent>().size(), crowd == MaxEnemiesOnField ? 0u : 1u);
        return scene.TicksOf<OnEnemySpawnedEvent>();
    };
    const auto free = spawnTicks(0);
    ASSERT_THAT(free, SizeIs(3));
    EXPECT_THAT(free, ElementsAre(free[0], free[0] + 5, free[0] + 10));
    // Deployed before the portal's first tick; chance adds up to nine ticks.
    EXPECT_GE(free[0], 20);
    EXPECT_LT(free[0], 30);
    EXPECT_THAT(spawnTicks(MaxEnemiesOnField), IsEmpty());
}

TEST(EnemyPvpTest, SendsItsCopyToTheOtherSide) {
    Scene scene;
    scene.Data->SimulationType = SimulationType::Pvp;
    scene.Data->IsVisitorsEnabled = true;
    // The other side needs a barrier of its own, as the scene comes with one for the home team
    // only.
    scene.Data->BarriersData.push_back({Team::Visitor, 500, Constants::BarrierPosition});
    scene.AddHeroWithOneAttack(3, {Burst()}).Faction = "fire";
    auto data = Scene::Enemy(10);
    data->Faction = "ice";
    scene.Send({0, 8}, data);
    scene.RunTo(12);
    const auto spawns = scene.All<OnEnemySpawnedEvent>();
    ASSERT_THAT(spawns, SizeIs(1));
    EXPECT_EQ(spawns[0].Team, Team::Visitor);
    // The copy takes the faction of the hero that killed the enemy, not the "ice" that the enemy
    // had.
    EXPECT_EQ(spawns[0].Faction, "fire");
    // The enemy died at x = 0; its copy appears around x = 1, moved by chance up to half a unit to
    // either side.
    EXPECT_LE(Abs(spawns[0].InitialPosition.x - 1), Fix64::Half);
}

TEST(EnemyPvpTest, GrowsWithTimeButNotForEver) {
    // Every call plays a scene of its own up to the tick and sends the enemy only then, so the
    // damage shows the growth at that moment.
    const auto damageAt = [](int tick) {
        Scene scene;
        scene.Data->SimulationType = SimulationType::Pvp;
        scene.RunTo(tick);
        return scene.Send({0, 8}).Stats().Damage.Value();
    };
    EXPECT_EQ(damageAt(0), Fix64(10));
    // The growth gets steeper: 5 more after the first 300 ticks, 10 more after the next. Whole
    // numbers are compared, as the growth leaves fractions.
    EXPECT_EQ(damageAt(300).ToInt(), 15);
    EXPECT_EQ(damageAt(600).ToInt(), 25);
    EXPECT_GT(damageAt(941), Fix64(1000));
    // By tick 941 the limit is reached, so more than a thousand ticks later the damage is the
    // same.
    EXPECT_EQ(damageAt(2000), damageAt(941));
}

}  // namespace
}  // namespace battle::test
