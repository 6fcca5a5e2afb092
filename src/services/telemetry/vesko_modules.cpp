/*
 * Builds the loggers that a configuration enables, each a function that takes a reading and
 * another that creates the matching statistics. The readings come from the monitors, which
 * Update() refreshes, and from frame times noted as frames begin or by the frame timer. The
 * loggers point into this object, so it must outlive them and stay where it is.
 */
#include "services/telemetry/vesko_modules.h"

#include <utility>

#include "engine/core/frame_loop.h"

namespace services {
namespace {

using LoggerData = metagame::VeskoConfig::LoggerData;

// The factory keeps copies of its arguments and can be called for any number of markers. The frame
// rate therefore comes as a std::cref: a plain copy would freeze the target at the value it had
// here.
template <class Stats, class... Arguments>
auto Make(Arguments... arguments) {
    return [=] { return std::make_unique<Stats>(arguments...); };
}

// Averaged over the frames, this is the share spent on external power: 75 charging and 25
// discharging give 0.75. Unknown counts as -1 and pulls the mean down.
float OnExternalPower(engine::PowerState state) {
    return state == engine::PowerState::Unknown ? -1 : state == engine::PowerState::Discharging ? 0 : 1;
}

float InMilliseconds(double seconds) {
    return static_cast<float>(seconds * 1000);
}

}  // namespace

VeskoModules::VeskoModules(const metagame::VeskoConfig& config)
    : Config(config),
      Memory(config.Subsystems.NativeMemoryMonitor.SampleInterval),
      Device(config.Subsystems.AndroidMonitor.SampleInterval),
      SlowSession(config.Subsystems.SlowSessionMonitor.SlowSessionInterval) {
    const auto& wanted = config.Loggers;
    engine::FrameLoop& loop = engine::FrameLoop::Current();
    // The time of the previous frame lives in the lambda, starting with that of construction.
    // Frames that begin at 10.00 and 10.02 give 0.02 seconds, which the loggers report as 20
    // milliseconds and 50 frames a second.
    frameBegins_ = loop.On(engine::Phase::Begin).Subscribe([this, &loop, last = loop.Clock().Monotonic()]() mutable {
        const double now = loop.Clock().Monotonic();
        FrameSeconds = static_cast<float>(now - std::exchange(last, now));
    });
    // The segment loggers hold on to this reference and read it in later frames, so Last() has to
    // keep returning the same object.
    const FrameIntervals& frame = FrameTimer.Last();
    const auto rate = std::cref(FrameRate);
    const auto events = [this](MemoryEventType type) { return [=, this] { return Device.GetMemoryEventCount(type); }; };
    // The target is a share of the frame's time: 0.25 at 50 frames a second allows 5 milliseconds.
    // Only idle time passes true, since there more is better.
    const auto segment = [rate](const LoggerData& data, bool higherIsBetter = false) {
        return Make<FrameTimeStats>(rate, data.HistogramPrecision, data.FrameTimeTargetPercentage, higherIsBetter);
    };

    // clang-format off
#define LOGGER(Name, ...) {wanted.Name.Enabled, {#Name, __VA_ARGS__}}
    // The macro makes the configuration's field name the logger's name too, so renaming a field
    // changes the keys in analytics. The order of the rows is the order of the readings, and
    // VeskoProfilingStreamer writes its floats without names, so they can only be told apart by
    // position.
    const std::pair<bool, VeskoLogger> all[] = {
        LOGGER(AllocatedMemoryLogger,       [this] { return Memory.Allocated; },                      Make<DefaultStats>()),
        LOGGER(BatteryLevelLogger,          [this] { return Device.Battery.level; },                  Make<DeltaStats>()),
        LOGGER(BatteryStatusLogger,         [this] { return OnExternalPower(Device.Battery.state); }, Make<AverageStats>()),
        LOGGER(BatteryTemperatureLogger,    [this] { return Device.BatteryTemperature; },             Make<DefaultStats>()),
        LOGGER(FrameRateLogger,             [this] { return 1 / FrameSeconds; },                      Make<FrameRateStats>(rate, wanted.FrameRateLogger.HistogramPrecision)),
        LOGGER(FrameTimeLogger,             [this] { return FrameSeconds * 1000; },                   Make<FrameTimeStats>(rate, wanted.FrameTimeLogger.HistogramPrecision, 1.0f, false)),
        LOGGER(LowPowerModeLogger,          [this] { return Device.LowPowerMode; },                   Make<AverageStats>()),
        LOGGER(MemoryLowEventLogger,        events(MemoryEventType::Low),                             Make<DeltaStats>()),
        LOGGER(MemoryModerateEventLogger,   events(MemoryEventType::Moderate),                        Make<DeltaStats>()),
        LOGGER(MemoryCriticalEventLogger,   events(MemoryEventType::Critical),                        Make<DeltaStats>()),
        LOGGER(MemoryBackgroundEventLogger, events(MemoryEventType::Background),                      Make<DeltaStats>()),
        LOGGER(NativeMemoryLogger,          [this] { return Memory.LatestReading; },                  Make<DefaultStats>()),
        LOGGER(ReservedMemoryLogger,        [this] { return Memory.Reserved; },                       Make<DefaultStats>()),
        LOGGER(SegmentedIdleTimeLogger,     [&frame] { return InMilliseconds(frame.Roundtrip - frame.TotalCPU); }, segment(wanted.SegmentedIdleTimeLogger, true)),
        LOGGER(SegmentedOtherTimeLogger,    [&frame] { return InMilliseconds(frame.Other); },         segment(wanted.SegmentedOtherTimeLogger)),
        LOGGER(SegmentedRenderTimeLogger,   [&frame] { return InMilliseconds(frame.Render); },        segment(wanted.SegmentedRenderTimeLogger)),
        LOGGER(SegmentedUpdateTimeLogger,   [&frame] { return InMilliseconds(frame.Update); },        segment(wanted.SegmentedUpdateTimeLogger)),
        LOGGER(ThermalStatusLogger,         [this] { return Device.ThermalStatus; },                  Make<DefaultStats>()),
        LOGGER(TotalGCLogger,               [this] { return Memory.Heap; },                           Make<DefaultStats>()),
    };
#undef LOGGER
    // clang-format on
    for (const auto& [enabled, logger] : all)
        if (enabled) Loggers.push_back(logger);
}

void VeskoModules::Update() {
    const auto& loop = engine::FrameLoop::Current();
    // The statistics compare each reading with this target as it is added, so it has to be current
    // before the loggers are read.
    FrameRate.CachedTargetFramerate = loop.TargetFrameRate();
    Memory.Update(loop.RealTime());
    Device.Update(loop.RealTime());
    SlowSession.Update(FrameTimer.Last().Roundtrip, loop.TargetFrameRate());
}

}  // namespace services
