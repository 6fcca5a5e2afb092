/*
 * Runs the measurement from one state object that lives as long as the process. Configure() builds
 * the modules and subscribes the tick, which reads each logger and hands the value to the active
 * markers and the streamers. Markers and streamers are held apart from the modules, so both can be
 * registered before anything is measured. SendVeskoBenchmark() turns what the markers hold into
 * one event and then clears them.
 */
#include "services/telemetry/vesko.h"

#include <algorithm>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "analytics/pipeline/analytics.h"
#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "protocol/catalog/technicalperformance/tracking_summary.pb.h"
#include "services/telemetry/marker.h"
#include "services/telemetry/vesko_formatter.h"
#include "services/telemetry/vesko_modules.h"

namespace services {
namespace {

// The iterators in active point into markers. Inserting into a map keeps them valid but erasing
// their entry would not, so a marker that is stopped or cleared stays in the map.
struct VeskoMain {
    bool configured = false;
    std::unique_ptr<VeskoModules> modules;  // null while nothing is measured
    std::map<std::string, Marker, std::less<>> markers;
    std::vector<decltype(markers)::iterator> active;  // in the order of their starts
    std::vector<IVeskoStreamer*> streamers;
    engine::Subscription tick, focus, pause;

    std::int32_t WarmUp() const { return modules ? modules->Config.WarmUpFrames : 0; }

    // Update() goes first, so that the loggers read this frame's state. Each logger is read once
    // and its value shared, so markers and streamers see the same number. A streamer must not be
    // added or destroyed from within these calls, since that changes the list being walked.
    void Tick() {
        modules->Update();
        for (IVeskoStreamer* streamer : streamers) streamer->PreVeskoTick();
        for (const VeskoLogger& logger : modules->Loggers) {
            const float value = logger.LogFrame();
            for (const auto& marker : active) marker->second.ProcessValue(logger, value);
            for (IVeskoStreamer* streamer : streamers) streamer->AddFloat(logger, value);
        }
        for (IVeskoStreamer* streamer : streamers) streamer->PostVeskoTick();
    }
};

VeskoMain& Telemetry() {
    static VeskoMain telemetry;
    return telemetry;
}

}  // namespace

IVeskoStreamer::~IVeskoStreamer() {
    std::erase(Telemetry().streamers, this);
}

void Vesko::Configure(const metagame::VeskoConfig& config) {
    VeskoMain& state = Telemetry();
    // The flag is set before Enabled is looked at, so after a disabled first call IsConfigured()
    // is true while modules stays null.
    if (std::exchange(state.configured, true) || !config.Enabled) return;
    state.tick = engine::FrameLoop::Current().On(engine::Phase::EarlyUpdate).Subscribe([&state] { state.Tick(); });
    state.modules = std::make_unique<VeskoModules>(config);
    // A frame before which the game was away says nothing about its speed.
    const auto warmUp = [&state](bool) {
        // Restarts the warm-up of every known marker, active or not, whichever way the focus or
        // the pause has changed.
        for (auto& [name, marker] : state.markers) marker.SetWarmUp(state.WarmUp());
    };
    engine::Platform& platform = engine::Device::Current().Platform();
    state.focus = platform.FocusChanged.Subscribe(warmUp);
    state.pause = platform.Paused.Subscribe(warmUp);
}

bool Vesko::IsConfigured() {
    return Telemetry().configured;
}

void Vesko::StartMarker(std::string_view markerName) {
    if (markerName.empty()) return;
    VeskoMain& state = Telemetry();
    const auto marker = state.markers.try_emplace(std::string(markerName)).first;
    if (std::ranges::count(state.active, marker) > 0) return;
    state.active.push_back(marker);
    marker->second.SetWarmUp(state.WarmUp());
    for (IVeskoStreamer* streamer : state.streamers) streamer->StartMarker(markerName);
}

void Vesko::StopMarker(std::string_view markerName) {
    VeskoMain& state = Telemetry();
    // An unknown name gives end(), which is never in active, so nothing is erased; the streamers
    // are told all the same.
    std::erase(state.active, state.markers.find(markerName));
    for (IVeskoStreamer* streamer : state.streamers) streamer->StopMarker(markerName);
}

void Vesko::ClearData(bool stopAllMarkers) {
    VeskoMain& state = Telemetry();
    while (stopAllMarkers && !state.active.empty()) StopMarker(state.active.front()->first);
    for (auto& [name, marker] : state.markers) marker.ClearData();
}

analytics::Parameters Vesko::GetGravoFormattedData() {
    const VeskoMain& state = Telemetry();
    if (!state.modules) return {};
    return FormatGravoData(state.markers, state.modules->Config.MinimumSamples);
}

analytics::Parameters Vesko::GetGravoFormattedMetadata(bool usingNonStandardQuality, std::string_view overrideQuality,
                                                       std::string_view overrideTargetFramerate) {
    const VeskoMain& state = Telemetry();
    if (!state.modules) return {};
    return FormatGravoMetadata(*state.modules, usingNonStandardQuality, overrideQuality, overrideTargetFramerate);
}

void Vesko::AddStreamer(IVeskoStreamer& streamer) {
    Telemetry().streamers.push_back(&streamer);
}

void Vesko::Forget() {
    // Assigns to the same object, so references to it stay valid. The list of streamers is emptied
    // too: one that lives on must be added again.
    Telemetry() = {};
}

void SendVeskoBenchmark() {
    if (!Vesko::IsConfigured()) return;
    // Also empty when no logger has reached the minimum of samples. Nothing is sent then, but the
    // markers are still stopped and cleared below.
    if (const auto data = Vesko::GetGravoFormattedData(); !data.Empty()) {
        const auto metadata = Vesko::GetGravoFormattedMetadata();
        catalog::technicalperformance::TrackingSummary summary;
        for (const auto& [key, value] : data) (*summary.mutable_markers())[key] = value;
        for (const auto& [key, value] : metadata) (*summary.mutable_metadata())[key] = value;
        analytics::Analytics::Current().SendEvent(summary);
    }
    Vesko::ClearData(true);
}

}  // namespace services
