/*
 * Tries the desktop platform against the real system: a shell script that opens links, and a whole
 * host drawing in a window. Both tests set environment variables, which the whole process shares,
 * and point the code at a temporary device folder. Time is real here, so the tests run frames
 * until something happens or a limit is reached, and the counts leave some slack.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <thread>

#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/driver/desktop_platform.h"
#include "engine/driver/host.h"
#include "engine/render/window.h"
#include "engine/ui/picture.h"

namespace engine {
namespace {

// What a desktop opens links with, as a script; none at all without one.
bool CopiesLink(const std::string& opener) {
    TemporaryDevice device;
    // PATH is copied into a string, since changing the variable can invalidate what getenv
    // returned.
    const std::string folder = device->Folders().persistent, kept = std::getenv("PATH");
    if (!opener.empty()) {
        // This folder will be the whole of PATH, so either this script is found or no opener at
        // all.
        WriteFile(folder + "/xdg-open", "#!/bin/sh\n" + opener);
        std::filesystem::permissions(folder + "/xdg-open", std::filesystem::perms::owner_all);
    }
    FrameLoop loop;
    DesktopPlatform platform;
    bool isCopied = false;
    const Subscription copied = platform.LinkCopied.Subscribe([&] { isCopied = true; });
    ::setenv("PATH", folder.c_str(), 1);
    platform.OpenLink("https://example.org/terms");
    ::setenv("PATH", kept.c_str(), 1);
    // The opener is another process, so its result can only arrive while real time passes and
    // frames run.
    const auto runFrames = [&](int count, const auto& isOver) {
        for (int i = 0; i < count && !isOver(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            loop.RunFrame();
        }
    };
    runFrames(5000, [&] { return isCopied || FileExists(folder + "/opened"); });
    // The opener may still be on its way out.
    runFrames(100, [&] { return isCopied; });
    return isCopied;
}

TEST(Desktop, ALinkThatNothingOpensIsCopied) {
    EXPECT_TRUE(CopiesLink(""));
    EXPECT_TRUE(CopiesLink("exit 3"));
    // Success must not copy the link. The script uses only what the shell has built in, as PATH
    // leads nowhere else, and takes the folder for its mark from its own path.
    EXPECT_FALSE(CopiesLink("echo \"$1\" > \"${0%/*}/opened\""));
}

TEST(Desktop, WithoutTheFocusTheGameGoesOnButShowsOnlyTenPicturesASecond) {
    TemporaryDevice files;
    ::setenv("SDL_VIDEODRIVER", "offscreen", 0);
    ::setenv("HERO_CLUB_DATA", files->Folders().persistent.c_str(), 1);
    Host host({.screen = {90, 160}});
    ::unsetenv("HERO_CLUB_DATA");
    auto& picture = host.Ui().Root().AddChild().Add<Picture>();
    int frames = 0, shown = 0;
    // A new colour in every frame gives each one something to show.
    const Subscription change = host.Loop().On(Phase::Update).Subscribe([&] {
        picture.SetColor(++frames % 2 ? Color{1, 0, 0, 1} : Color{0, 1, 0, 1});
    });
    const Subscription show = Window::Presented().Subscribe([&] { ++shown; });
    const auto runHalfASecond = [&] {
        frames = shown = 0;
        for (const double end = host.Loop().RealTime() + 0.5; host.Loop().RealTime() < end;) host.RunFrame();
    };
    runHalfASecond();
    // One frame may fall across the edge of the measured time.
    EXPECT_GE(shown, frames - 1);
    host.Device().Platform().FocusChanged.Raise(false);
    runHalfASecond();
    // Ten a second make five in this half second, and two more are allowed.
    EXPECT_LE(shown, 7);
    host.Device().Platform().FocusChanged.Raise(true);
    runHalfASecond();
    EXPECT_GE(shown, frames - 1);
}

}  // namespace
}  // namespace engine
