#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <thread>

#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/driver/desktop_platform.h"

namespace engine {
namespace {

// What a desktop opens links with, as a script; none at all without one.
bool CopiesLink(const std::string& opener) {
    TemporaryDevice device;
    const std::string folder = device->Folders().persistent, kept = std::getenv("PATH");
    if (!opener.empty()) {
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
    EXPECT_FALSE(CopiesLink("echo \"$1\" > \"${0%/*}/opened\""));
}

}  // namespace
}  // namespace engine
