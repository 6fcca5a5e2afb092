#pragma once

#include <gmock/gmock.h>

#include <string>

#include "app/game.h"
#include "engine/device/files.h"
#include "engine/driver/host.h"
#include "tour/playtest/playtest.h"

namespace testing {

// The game as a player has it, with what only a device can do to it.
class RunningGame : public tour::Playtest {
public:
    explicit RunningGame(const tour::PlaytestOptions& options = {}) : Playtest(options) {
        if (options.Account != "new" && options.Account != "none") Play("without offers");
    }

    metagame::MetagameRequestQueue& Queue() { return Game().Queue(); }
    engine::Platform& Platform() { return Host().Device().Platform(); }

    // In the background for that long, while somebody sets the device's clock forward by `clockJump`.
    void Pause(double seconds, int clockJump = 0) {
        auto& clock = const_cast<engine::HandClock&>(dynamic_cast<const engine::HandClock&>(Host().Loop().Clock()));
        Platform().Paused.Raise(true);
        Platform().PassBackgroundTime(seconds);
        clock.Advance(seconds);
        if (clockJump != 0) clock.SetUtc(clock.UtcMicroseconds() / 1'000'000 + clockJump);
        Platform().Paused.Raise(false);
        Host().Skip(0);
    }

    std::string DeviceFile(const std::string& name) {
        return engine::ReadFile(Host().Device().Folders().persistent + "/" + name).value_or("");
    }

    // How often the game's reports contain the text.
    int Reported(const std::string& text) {
        const std::string events = DeviceFile("events.log");
        int count = 0;
        for (std::size_t at = 0; (at = events.find('"' + text + '"', at)) != std::string::npos; ++at) ++count;
        return count;
    }
    int Starts() { return Reported("Initial_LoadingStarted"); }
};

}  // namespace testing
