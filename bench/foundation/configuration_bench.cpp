/*
 * Times the work done on one big stored configuration: hashing it, unpacking it, and unpacking
 * plus parsing it. Each benchmark first builds the same JSON text, gzips it and saves it in a
 * store on a temporary device, all before the timed loop. The difference between the last two is
 * roughly the cost of parsing.
 */
#include <benchmark/benchmark.h>

#include <nlohmann/json.hpp>

#include "engine/device/device.h"
#include "engine/device/gzip.h"
#include "foundation/config/configuration_store.h"

namespace foundation {
namespace {

// A table like the game's largest: thousands of stages with their waves, some ten megabytes of text.
std::string LargestConfiguration() {
    nlohmann::json stages = nlohmann::json::object();
    for (int stage = 0; stage < 5000; ++stage) {
        nlohmann::json waves = nlohmann::json::array();
        for (int wave = 0; wave < 15; ++wave) {
            // The numbers differ from wave to wave: stage 10, wave 14 gets amount 3 + 14 = 17,
            // portal 4, delay 0.43 (140 % 97) and multiplier 144.
            waves.push_back({{"Enemy", "zombie_neutral"},
                             {"Amount", stage % 7 + wave},
                             {"Portal", wave % 5},
                             {"Delay", "0." + std::to_string(wave * stage % 97)},
                             {"HitPointsMultiplier", stage * 13 + wave}});
        }
        stages["stage_" + std::to_string(stage)] = {{"Chapter", stage / 40}, {"Waves", std::move(waves)}};
    }
    return stages.dump();
}

// The device is declared first, as the store's folder lies on it: it is made before the store and
// destroyed after it.
struct Stored {
    engine::TemporaryDevice device;
    ConfigurationStore store{device->Folders().persistent + "/configs"};
    std::size_t size;

    Stored() {
        const std::string json = LargestConfiguration();
        // The length of the plain text, so that the rates count unpacked bytes.
        size = json.size();
        store.Save("stages", engine::Gzip(json));
    }
};

// What each log-in does with every configuration that the server left alone.
void BM_HashLargestConfiguration(benchmark::State& state) {
    const Stored stored;
    for (auto _ : state) benchmark::DoNotOptimize(stored.store.Hash("stages"));
}
BENCHMARK(BM_HashLargestConfiguration)->Unit(benchmark::kMillisecond);

void BM_UnpackLargestConfiguration(benchmark::State& state) {
    const Stored stored;
    for (auto _ : state) benchmark::DoNotOptimize(stored.store.ReadJson("stages"));
    state.SetBytesProcessed(state.iterations() * static_cast<std::int64_t>(stored.size));
}
BENCHMARK(BM_UnpackLargestConfiguration)->Unit(benchmark::kMillisecond);

void BM_UnpackAndParseLargestConfiguration(benchmark::State& state) {
    const Stored stored;
    for (auto _ : state) benchmark::DoNotOptimize(nlohmann::json::parse(*stored.store.ReadJson("stages")));
    state.SetBytesProcessed(state.iterations() * static_cast<std::int64_t>(stored.size));
}
BENCHMARK(BM_UnpackAndParseLargestConfiguration)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace foundation
