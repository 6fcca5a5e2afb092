/*
 * Checks how a device is sorted into a quality tier and what that tier then changes. A JSON
 * document is loaded, the device's model and chip pick the tier, and parameters and listeners
 * follow it; the last test relies on the built-in data and real nodes instead. The configuration,
 * the engine's level and the volatile store outlive a test, so the fixture resets them when it
 * goes.
 */
#include "engine/core/quality.h"

#include <gtest/gtest.h>

#include "engine/motion/particles.h"
#include "engine/ui/view_test.h"
#include "foundation/storage/local_persistence_device.h"
#include "foundation/storage/local_persistence_volatile.h"
#include "services/quality/quality_elements.h"
#include "services/quality/quality_listeners.h"

namespace services {
namespace {

using Config = QualityDataConfig;

struct QualityTest : engine::ViewTest {
    ~QualityTest() override {
        Config::Forget();
        engine::SetQualityLevel(engine::BestQuality);
        foundation::LocalPersistenceVolatile::Clear();
    }
    engine::DeviceInfo& device = host_.Device().Info();
};

constexpr char ThreeTiers[] = R"({"Version": "1", "Game": "g",
    "QualityParameters": [{"name": "a", "type": "int", "value": [10, 11, 12]},
                          {"name": "a", "type": "float", "value": [0.5, 1.5, 2.5]},
                          {"name": "tooLong", "type": "int", "value": [1, 2, 3, 4]}],
    "DeviceExceptions": [{"name": "Big", "tier": 9}, {"name": "Odd", "tier": -1}],
    "GpuExceptions": [{"name": "Chip", "tier": 1}]})";

// Big asks for tier 9 and gets 2, the last of three; Odd asks for -1 and gets 0. Both win over the
// Chip entry, which gives 1 to the unlisted model x. Chip names are compared with case, so chip
// ends at 2.
TEST_F(QualityTest, RatesADeviceByItsModelThenItsChip) {
    const std::tuple<const char*, const char*, int> cases[] = {
        {"Big", "Chip", 2}, {"Odd", "Chip", 0}, {"x", "Chip", 1}, {"x", "chip", 2}, {"x", "llvmpipe (LLVM 15.0.6)", 0}};
    for (const auto& [model, chip, tier] : cases) {
        device.model = model;
        device.graphicsDevice = chip;
        ASSERT_TRUE(Config::LoadQualitySettings(ThreeTiers));
        EXPECT_EQ(Config::GetDeviceQualityTier(), tier) << model << " / " << chip;
    }
}

TEST_F(QualityTest, GivesTheValuesOfTheAppliedTierAndSurvivesABadFile) {
    device.graphicsDevice = "Chip";
    Config::LoadQualitySettings(ThreeTiers);
    EXPECT_FALSE(Config::LoadQualitySettings(R"({"Version": "2", "Game": "g", "QualityParameters": []})"));
    EXPECT_FALSE(Config::LoadQualitySettings("{"));
    // Chip puts the device in tier 1 and ChangeQuality(3) does not lift it: a reads 11, at index
    // 1. The unsafe call does, giving 2.5 at index 2.
    Config::ChangeQuality(3);
    EXPECT_EQ(Config::GetQualityParameterInt("a", "test", -1), 11);
    Config::ChangeQualityUnsafe(3);
    EXPECT_EQ(Config::GetQualityParameterFloat("a", "test", -1), 2.5f);
    // Four values do not fit three tiers, so the caller's default comes back.
    EXPECT_EQ(Config::GetQualityParameterInt("tooLong", "test", -1), -1);
}

TEST_F(QualityTest, TheBuiltInTiersAct) {
    QualityListenerFrameRate rate;
    QualityListenerEngineQuality level;
    Config::AddListener(rate);
    Config::AddListener(level);
    device.graphicsDevice = "llvmpipe";
    Config::StartQualitySystem(std::nullopt);
    EXPECT_EQ(host_.Loop().TargetFrameRate(), 30);
    EXPECT_EQ(engine::QualityLevel(), 0);

    engine::Node& view = Show(R"(<Node>
        <VFXGroupQuality><Node id="groups"/><Picture id="groups"/></VFXGroupQuality>
        <QualityListenerComponentState><Particles id="components"/></QualityListenerComponentState>
    </Node>)");
    const auto& effects = *view.GetInChildren<VFXGroupQuality>();
    const auto& busy = *view.GetInChildren<engine::Particles>();
    EXPECT_TRUE(effects.groups[0]->Active());
    EXPECT_FALSE(effects.groups[1]->Active());
    EXPECT_FALSE(busy.Enabled());

    // Both are set before the tier changes, after which the frame rate is to be 45 instead of 30.
    foundation::LocalPersistenceDevice::SetFps(45);
    foundation::LocalPersistenceVolatile::SetInGameplay(true);
    Config::ChangeQualityUnsafe(2);
    EXPECT_EQ(host_.Loop().TargetFrameRate(), 45);
    EXPECT_TRUE(effects.groups[1]->Active());
    EXPECT_TRUE(busy.Enabled());
}

}  // namespace
}  // namespace services
