#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include <cstdlib>
#include <string>

#include "engine/device/device.h"
#include "engine/device/files.h"

// The program as a player starts it, on the real clock and with everything drawn; only the display is missing.
namespace {

bool PlayInProcessOfItsOwn(const std::string& folder, const std::string& script) {
    engine::WriteFile(folder + "/script.txt", script);
    const std::string command = fmt::format(
        "HERO_CLUB_DATA='{0}/data' SDL_VIDEODRIVER=offscreen ALSOFT_DRIVERS=null "
        "'{1}' --size 540x960 --script '{0}/script.txt' 2>/dev/null",
        folder, HC_GAME);
    return std::system(command.c_str()) == 0;
}

// From the start of the process to a hub that takes a press, and on to the process's end, for a player who has been
// here before. It has to stay below a second.
void StartToHub(benchmark::State& state) {
    engine::TemporaryDevice device;
    const std::string& folder = device->Folders().persistent;
    bool works = PlayInProcessOfItsOwn(folder, "wait-for btn_skip; press btn_skip; wait-for MainHubView; advance 1");
    for (auto _ : state) works = works && PlayInProcessOfItsOwn(folder, "wait-for WalletView; press buttonPower");
    if (!works) state.SkipWithError("the game did not come to the hub");
}
BENCHMARK(StartToHub)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);

}  // namespace
