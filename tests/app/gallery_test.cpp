#include <gtest/gtest.h>

#include <sstream>

#include "app/gallery/gallery.h"
#include "engine/driver/host.h"
#include "engine/driver/script.h"

namespace {

std::string Play(const char* script) {
    engine::Host host({.headless = true, .graphics = false});
    app::ShowGallery(host.Views(), host.Ui());
    std::ostringstream out;
    EXPECT_TRUE(engine::RunScript(host, std::string(HC_SOURCE_DIR "/tests/app/") + script, out)) << out.str();
    return out.str();
}

// The same script gives the same run, to the byte.
TEST(Gallery, CanBePlayedByAScript) {
    const std::string first = Play("gallery_tour.txt");
    EXPECT_GT(first.size(), 1000u);
    EXPECT_EQ(Play("gallery_tour.txt"), first);
}

}  // namespace
