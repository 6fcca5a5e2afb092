#pragma once

#include <string_view>

#include "analytics/pipeline/parameters.h"

namespace metagame {
struct VeskoConfig;
}

namespace services {

class IVeskoStreamer;

// Measures how the game runs. In every frame each logger takes a reading (frame time, memory, battery), and each active
// marker adds it to its own statistics. A screen starts a marker with its view's name when it gains the focus, and
// stops it when it loses it. Survives a restart.
class Vesko {
public:
    // Only the first call counts, even if its configuration is disabled.
    static void Configure(const metagame::VeskoConfig& config);
    static bool IsConfigured();

    // A marker's statistics add up over all its spans. Starting one that is active does nothing.
    static void StartMarker(std::string_view markerName);
    static void StopMarker(std::string_view markerName);
    static void ClearData(bool stopAllMarkers);

    // Both are empty while nothing is measured.
    static analytics::Parameters GetGravoFormattedData();
    static analytics::Parameters GetGravoFormattedMetadata(bool usingNonStandardQuality = false,
                                                           std::string_view overrideQuality = {},
                                                           std::string_view overrideTargetFramerate = {});

    static void AddStreamer(IVeskoStreamer& streamer);

    // As before the first call.
    static void Forget();
};

// Reports what all markers have gathered, if anything, as one TrackingSummary; then stops and clears them.
void SendVeskoBenchmark();

}  // namespace services
