/*
 * Drives the gallery on a headless host, once by scripts and once by random touches and keys.
 * Play() builds a fresh host for every script and returns what the run printed, so two runs share
 * no host and can be compared. The random test goes around Play() and feeds the input directly,
 * collecting faults through the process-wide handler.
 */
#include "app/gallery/gallery.h"

#include <gtest/gtest.h>

#include <sstream>

#include "engine/core/faults.h"
#include "engine/core/random.h"
#include "engine/driver/host.h"
#include "engine/driver/script.h"

namespace {

std::string Play(const char* script) {
    engine::Host host({.headless = true, .graphics = false});
    app::ShowGallery(host.Views(), host.Ui());
    std::ostringstream out;
    // The output so far is added to the failure, since it tells how far the script came.
    EXPECT_TRUE(engine::RunScript(host, std::string(HC_SOURCE_DIR "/tests/app/") + script, out)) << out.str();
    return out.str();
}

// The same script gives the same run, to the byte.
TEST(Gallery, CanBePlayedByAScript) {
    const std::string first = Play("gallery_tour.txt");
    // Two runs that print next to nothing would be equal as well, so the length is checked first.
    EXPECT_GT(first.size(), 1000u);
    EXPECT_EQ(Play("gallery_tour.txt"), first);
}

TEST(Gallery, ShowsTheKitWithoutProblems) {
    Play("gallery_kit.txt");
}

// Whatever a child does with a phone, nothing breaks. With --gtest_shuffle --gtest_repeat=20 it does something else
// each time.
TEST(Gallery, SurvivesWildFingers) {
    std::string faults;
    engine::SetFaultHandler(
        [&](const std::exception_ptr& fault, const char*) { faults += engine::FaultText(fault) + "\n"; });
    {
        // The host lives in a block of its own: it is destroyed while the handler is still set, so
        // faults in its destruction are collected too.
        engine::Host host({.headless = true, .graphics = false});
        app::ShowGallery(host.Views(), host.Ui());
        engine::Random random(static_cast<std::uint64_t>(testing::UnitTest::GetInstance()->random_seed()));
        for (int i = 0; i < 3000; ++i) {
            const engine::Vec2 place{random.Range(0, 1080), random.Range(0, 1920)};
            const auto phase = static_cast<engine::TouchPhase>(random.Whole(0, 5));
            host.Ui().Input().Add({.id = random.Whole(0, 3), .phase = phase, .position = place});
            // Taps open pages and press buttons.
            host.Ui().Input().Add({.id = 9, .phase = engine::TouchPhase::Began, .position = place});
            host.Ui().Input().Add({.id = 9, .phase = engine::TouchPhase::Ended, .position = place});
            // The text holds a byte that is never valid in UTF-8 and a character of four bytes.
            if (i % 7 == 0) host.Ui().Keys().Type("a\xff 🏆");
            if (i % 11 == 0) host.Ui().Keys().Press(static_cast<engine::Key>(random.Whole(0, 12)), i % 2 == 0);
            // Frames run only in every third round, so after the first one nine touch events fall
            // into each. The length varies up to a fifth of a second.
            if (i % 3 == 0) host.RunFrame(random.Range(0, 0.2f));
        }
    }
    engine::SetFaultHandler({});
    EXPECT_EQ(faults, "");
}

}  // namespace
