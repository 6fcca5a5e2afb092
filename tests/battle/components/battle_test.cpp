/*
 * Plays a whole match in which two heroes face one portal with two waves, and checks the summary
 * that the single end event carries.
 */
#include <gmock/gmock.h>

#include "scene.h"

namespace battle::test {
namespace {

using testing::ElementsAre;

TEST(BattleTest, HeroesBeatTheWaves) {
    Scene scene;
    scene.Data->HeroTargetSpawnsData.clear();
    scene.AddHero(1);
    scene.AddHero(3);
    std::vector<EnemySampleData> samples;
    // Three enemies with 30 hit points and two with 20 make 130, exactly the damage reported at
    // the end, so nothing beyond an enemy's last point is counted.
    samples.emplace_back(Scene::Enemy(30), nullptr, 1, 0, 1000, 3);
    samples.emplace_back(Scene::Enemy(20), nullptr, 2, 500, 1000, 2);
    scene.Data->EnemyPortalsData[2] = EnemyPortalData({0, Fix64(27) / 2}, std::move(samples));
    scene.RunTo(10000);

    const auto ends = scene.All<OnMatchEndEvent>();
    ASSERT_EQ(ends.size(), 1u);
    EXPECT_TRUE(ends[0].HomeVictory);
    EXPECT_EQ(ends[0].TotalDamageHome, 130);
    EXPECT_EQ(ends[0].BaseHPHome, 700);
    EXPECT_EQ(ends[0].WaveIndex, 1);
    EXPECT_EQ(scene.TicksOf<OnWaveDeployedEvent>().size(), 2u);
}

}  // namespace
}  // namespace battle::test
