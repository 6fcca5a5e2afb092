#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include <chrono>
#include <cstdio>
#include <optional>
#include <string>

#include "engine/device/device.h"
#include "engine/device/files.h"

// The program as a player starts it, on the real clock and with everything drawn; only the display is missing.
namespace {

// The seconds until the script is over; none when it fails.
std::optional<double> PlayInProcessOfItsOwn(const std::string& folder, const std::string& script) {
    using Clock = std::chrono::steady_clock;
    engine::WriteFile(folder + "/script.txt", script + "; dump");
    const std::string command = fmt::format(
        "HERO_CLUB_DATA='{0}/data' SDL_VIDEODRIVER=offscreen ALSOFT_DRIVERS=null "
        "'{1}' --size 540x960 --script '{0}/script.txt' 2>/dev/null",
        folder, HC_GAME);
    const Clock::time_point start = Clock::now();
    std::FILE* const output = popen(command.c_str(), "r");
    if (!output) return std::nullopt;
    std::fgetc(output);  // the dump is all that it prints
    const std::chrono::duration<double> taken = Clock::now() - start;
    while (std::fgetc(output) != EOF) continue;
    return pclose(output) == 0 ? std::optional(taken.count()) : std::nullopt;
}

// From the start of the process to a hub that takes presses, for a player who has been here before.
void StartToHub(benchmark::State& state) {
    state.SetLabel("limit: 1000 ms");
    engine::TemporaryDevice device;
    const std::string& folder = device->Folders().persistent;
    const bool hasBeenHere =
        PlayInProcessOfItsOwn(folder, "wait-for btn_skip; press btn_skip; wait-for MainHubView").has_value();
    for (auto _ : state) {
        const std::optional<double> seconds = PlayInProcessOfItsOwn(folder, "wait-for WalletView; wait-for-input");
        if (!hasBeenHere || !seconds) {
            state.SkipWithError("the game did not come to the hub");
            break;
        }
        state.SetIterationTime(*seconds);
    }
}
BENCHMARK(StartToHub)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(5);

}  // namespace
