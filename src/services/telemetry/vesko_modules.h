#pragma once

#include <vector>

#include "metagame/framework/player/vesko_config.h"
#include "services/telemetry/monitors.h"
#include "services/telemetry/segmented_frame_timer.h"
#include "services/telemetry/vesko_logger.h"
#include "services/telemetry/vesko_stats.h"

namespace services {

// What a configuration asks for: the sources of readings, and the loggers that read them.
struct VeskoModules {
    explicit VeskoModules(const metagame::VeskoConfig& config);
    VeskoModules(const VeskoModules&) = delete;
    VeskoModules& operator=(const VeskoModules&) = delete;

    // Once a frame, before the loggers are read.
    void Update();

    const metagame::VeskoConfig Config;
    // Real time, also where the game's clock is driven by hand.
    engine::SystemClock Stopwatch;
    SegmentedFrameTimer FrameTimer{Stopwatch};
    FrameRateCache FrameRate;
    // Between the last two frames, however long that was: for the game a stall counts as a short one.
    float FrameSeconds = 0;
    NativeMemoryMonitor Memory;
    DeviceMonitor Device;
    SlowSessionMonitor SlowSession;
    std::vector<VeskoLogger> Loggers;  // in the order in which they are read

private:
    engine::Subscription frameBegins_;
};

}  // namespace services
