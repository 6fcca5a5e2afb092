/*
 * Checks how performance readings are condensed into figures, and how markers, frames and
 * streamers turn them into events, screen text and a binary file. The first test feeds the
 * statistics by hand. The others run a headless host at a fixed 50 frames a second, so that frame
 * rates are known in advance, while update times are measured in real time.
 */
#include <gmock/gmock.h>

#include <thread>

#include "engine/driver/host.h"
#include "metagame/framework/player/vesko_config.h"
#include "services/reported_events.h"
#include "services/telemetry/streamers.h"
#include "services/telemetry/vesko.h"
#include "services/telemetry/vesko_formatter.h"
#include "services/telemetry/vesko_stats.h"

namespace services {
namespace {

using testing::HasSubstr;

std::string Figures(IVeskoStats&& stats, std::initializer_list<float> readings) {
    // A reading that ClearData must remove: a leftover 99 would show up in the extremes.
    stats.AddMeasurement(99);
    stats.ClearData();
    for (const float reading : readings) stats.AddMeasurement(reading);
    std::vector<VeskoStat> figures;
    stats.PopulateStats(figures);
    std::string text;
    for (const auto& [name, value] : figures) text += std::string(name) + "=" + FormatGravoValue(value) + " ";
    return text;
}

TEST(VeskoStats, CondenseReadings) {
    const FrameRateCache sixty{60}, forty{40};
    EXPECT_EQ(Figures(DefaultStats(), {1e-5f, 2147483648.f}), "Avg=1.073742E+09 Min=1E-05 Max=2.147484E+09 ");
    // Changes between neighbours count, not the readings: 0.75 to 0.5 is 0.25, 0.5 to 0.6 is 0.1.
    EXPECT_EQ(Figures(DeltaStats(), {0.75f, 0.5f, 0.6f}), "Max=0.25 ");
    EXPECT_EQ(Figures(FrameRateStats(sixty, 10), {70, 50}),
              "Min=50 Max=70 Med=NaN Stb=NaN Mae=5 Vrb=10 Qt1=NaN Qt3=NaN ");
    // Rates above the target of 60 count as 60 in Mae and Vrb. The errors 59, 58, 57, 56 and 0
    // average 46; the steps 1, 1, 1 and 56 average 14.75. Max still shows 500.
    EXPECT_EQ(Figures(FrameRateStats(sixty, 0), {1, 2, 3, 4, 500}),
              "Min=1 Max=500 Med=3.5 Stb=0.2 Mae=46 Vrb=14.75 Qt1=2.5 Qt3=4.5 ");
    // A target of 40 frames is 25 ms. 20 counts as 25, so the errors are 0 and 15, averaging 7.5,
    // and the single step is 15.
    EXPECT_THAT(Figures(FrameTimeStats(forty, 1, 1, false), {20, 40}), HasSubstr("Mae=7.5 Vrb=15 "));
    EXPECT_THAT(Figures(FrameTimeStats(forty, 1, 1, true), {20, 40}), HasSubstr("Mae=2.5 Vrb=5 "));
}

struct TelemetryTest : testing::Test {
    TelemetryTest() { Vesko::Configure({}); }
    // Runs before the members are destroyed, so the host is still there when Vesko lets go.
    ~TelemetryTest() override { Vesko::Forget(); }
    void Run(int frames) {
        for (int i = 0; i < frames; ++i) host.RunFrame(1.0 / 50);
    }
    engine::Host host{{.headless = true, .graphics = false}};
    ReportedEvents events;
};

TEST_F(TelemetryTest, SendsWhatItMeasuredOnceAndOnlyOfLongEnoughSpans) {
    Vesko::StartMarker("Main Hub_View");
    Run(20);
    const auto stall = host.Loop().On(engine::Phase::Motion).Subscribe([first = true]() mutable {
        // Sleeps only on its first call. The 40 ms are real and show in the update time, whereas
        // the two skipped seconds below are simulated and show as a frame time of 2000 ms.
        if (std::exchange(first, false)) std::this_thread::sleep_for(std::chrono::milliseconds(40));
    });
    host.Skip(2);
    Vesko::StartMarker("Brief");
    Run(5);

    const auto data = Vesko::GetGravoFormattedData();
    EXPECT_NEAR(std::stof(data.At("MainHubView_FrameRateLogger_Med")), 50, 0.11);
    EXPECT_NEAR(std::stof(data.At("MainHubView_FrameTimeLogger_Max")), 2000, 0.1);
    EXPECT_GE(std::stof(data.At("MainHubView_SegmentedUpdateTimeLogger_Max")), 40);
    EXPECT_GT(std::stof(data.At("MainHubView_NativeMemoryLogger_Min")), 1e6);
    EXPECT_GT(std::stof(Vesko::GetGravoFormattedMetadata().At("SlowSessionPercentile")), 0);

    SendVeskoBenchmark();
    Run(20);
    // Adds no second line, although 20 more frames have run since the first call.
    SendVeskoBenchmark();
    EXPECT_THAT(events.With("TrackingSummary"),
                testing::ElementsAre(testing::AllOf(HasSubstr("MainHubView_FrameTimeLogger_Qt3"),
                                                    HasSubstr("ScreenWidth"), testing::Not(HasSubstr("Brief")))));
}

TEST_F(TelemetryTest, StreamsToTheScreenAndToAFile) {
    engine::Node& node = host.Views().Create("VeskoProfilingStreamer", host.Ui().Root());
    const auto& panel = host.Views().Create<VeskoDebugStreamer>(host.Ui().Root());
    Vesko::StartMarker("Café");
    Run(1);
    EXPECT_THAT(panel.lines->Text(), testing::AllOf(HasSubstr("Café"), HasSubstr("FrameRateLogger  50.000")));
    node.Destroy();
    Run(1);
    const std::string bytes = engine::ReadFile(host.Device().Folders().persistent + "/vesko_readings.bin").value();
    // The record is a 1, the length 4 and four characters, é having become a single question mark.
    // The explicit 7 keeps the closing zero, which begins the first reading.
    EXPECT_EQ(bytes.substr(0, 7), std::string("\1\4Caf?\0", 7));
    // 6 bytes for the marker, then two readings of one byte and 14 four-byte values each: 6 + 2 *
    // 57 = 120.
    EXPECT_EQ(bytes.size(), 6u + 2 * (1 + 14 * 4));
}

}  // namespace
}  // namespace services
