/*
 * Flattens the markers' statistics and the facts about device and session into pairs of texts. The
 * data come from walking each marker's loggers and naming every figure by marker, logger and
 * statistic; the metadata are read from the engine and the modules at the moment of the call.
 */
#include "services/telemetry/vesko_formatter.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/core/frame_loop.h"
#include "engine/core/quality.h"
#include "engine/device/device.h"
#include "engine/render/window.h"
#include "engine/ui/ui.h"
#include "services/telemetry/marker.h"
#include "services/telemetry/vesko_modules.h"

namespace services {

std::string CreateGravoKey(std::string_view marker, std::string_view metric, std::string_view stat) {
    std::string name(marker);
    // The underscore separates the three parts, so the marker's own must go: "Main_Hub View"
    // becomes "MainHubView". Names that differ only in blanks and underscores share their keys.
    std::erase_if(name, [](char letter) { return letter == ' ' || letter == '_'; });
    return fmt::format("{}_{}_{}", name, metric, stat);
}

std::string FormatGravoValue(float value) {
    // NaN is spelled out because the G format would write it in capitals. 4294967296 becomes
    // "4.294967E+09".
    return std::isnan(value) ? "NaN" : fmt::format("{:.7G}", value);
}

analytics::Parameters FormatGravoData(const std::map<std::string, Marker, std::less<>>& markers,
                                      std::int32_t minimumSamples) {
    analytics::Parameters data;
    std::vector<VeskoStat> figures;
    for (const auto& [name, marker] : markers) {
        for (const auto& [logger, stats] : marker.MetricsByLogger()) {
            if (stats->GetSampleAmount() < minimumSamples) continue;
            // PopulateStats() appends, so without this the figures of the previous logger would be
            // sent again under this one's name.
            figures.clear();
            stats->PopulateStats(figures);
            // Figures are dropped singly. A frame of zero seconds makes the frame rate infinite:
            // "Max" is then left out while a finite "Min" still goes.
            for (const auto& [figure, value] : figures)
                if (std::isfinite(value)) data[CreateGravoKey(name, logger->Name, figure)] = FormatGravoValue(value);
        }
    }
    return data;
}

analytics::Parameters FormatGravoMetadata(const VeskoModules& modules, bool usingNonStandardSettings,
                                          std::string_view overrideQuality, std::string_view overrideTargetFramerate) {
    const auto& loop = engine::FrameLoop::Current();
    const auto unless = [](std::string_view given, int own) {
        return given.empty() ? std::to_string(own) : std::string(given);
    };
    // As a float, because the bytes of 4096 MB no longer fit into 32 bits.
    const auto megabytes = static_cast<float>(engine::Device::Current().Info().systemMemoryMb);
    const engine::Vec2 screen = engine::Ui::Current().GetScreen().size;
    analytics::Parameters metadata{
        {"TotalMemory", FormatGravoValue(megabytes * 1024 * 1024)},
        {"QualityLevel", unless(overrideQuality, engine::QualityLevel())},
        {"ScreenWidth", fmt::format("{:.0f}", screen.x)},
        {"ScreenHeight", fmt::format("{:.0f}", screen.y)},
        {"DPI", fmt::format("{:.2f}", engine::ScreenDpi())},
        {"TargetFPS", unless(overrideTargetFramerate, loop.TargetFrameRate())},
        {"NonStandardSettings", usingNonStandardSettings ? "True" : "False"},
        {"SessionTime", fmt::format("{:.15G}", loop.RealTime())},
    };
    if (modules.Config.Subsystems.SlowSessionMonitor.Enabled)
        metadata["SlowSessionPercentile"] = FormatGravoValue(modules.SlowSession.GetSlowSessionPercentile());

    // A key is present only if its logger is enabled, so a count of "0" differs from one that was
    // not asked for.
    const auto count = [&](const auto& logger, const char* key, MemoryEventType type) {
        if (logger.Enabled) metadata[key] = FormatGravoValue(modules.Device.GetMemoryEventCount(type));
    };
    const auto& loggers = modules.Config.Loggers;
    count(loggers.MemoryLowEventLogger, "MemoryLowEventCount", MemoryEventType::Low);
    count(loggers.MemoryModerateEventLogger, "MemoryModerateEventCount", MemoryEventType::Moderate);
    count(loggers.MemoryCriticalEventLogger, "MemoryCriticalEventCount", MemoryEventType::Critical);
    count(loggers.MemoryBackgroundEventLogger, "MemoryBackgroundEventCount", MemoryEventType::Background);
    return metadata;
}

}  // namespace services
