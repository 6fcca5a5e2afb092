#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "analytics/pipeline/parameters.h"

// The telemetry's figures as the texts that analytics takes.
namespace services {

class Marker;
struct VeskoModules;

// "MainHubView_FrameRateLogger_Med"; the marker loses its blanks and underscores.
std::string CreateGravoKey(std::string_view marker, std::string_view metric, std::string_view stat);
// At most seven digits: "59.95", "1E-05", "2.147484E+09", "NaN".
std::string FormatGravoValue(float value);

// Every finite figure that rests on enough readings.
analytics::Parameters FormatGravoData(const std::map<std::string, Marker, std::less<>>& markers,
                                      std::int32_t minimumSamples);
// The device and the session. An empty override stands for what the engine says.
analytics::Parameters FormatGravoMetadata(const VeskoModules& modules, bool usingNonStandardSettings,
                                          std::string_view overrideQuality, std::string_view overrideTargetFramerate);

}  // namespace services
