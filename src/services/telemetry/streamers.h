#pragma once

#include <fstream>
#include <span>
#include <string>
#include <vector>

#include "engine/ui/label.h"
#include "engine/ui/widget.h"
#include "services/telemetry/vesko_logger.h"

// Two elements for developers. Put one into a view file, and it takes part for as long as that view exists.
namespace services {

// Shows the active markers and the latest readings.
class VeskoDebugStreamer final : public engine::Widget, public IVeskoStreamer {
public:
    engine::Ref<engine::Label> lines;

    void OnCreated() override;
    void AddFloat(const VeskoLogger& logger, float value) override;
    void StartMarker(std::string_view marker) override { markers_.emplace_back(marker); }
    void StopMarker(std::string_view marker) override { std::erase(markers_, marker); }
    void PreVeskoTick() override;
    void PostVeskoTick() override { lines->SetPlayerText(text_); }

private:
    std::vector<std::string> markers_;
    std::string text_;
};

// Writes everything to "vesko_readings.bin" in the device's folder. A frame is the byte 0 and a float for each logger;
// the start or stop of a marker is the byte 1 and its name. A name is its length, seven bits a byte, and its letters.
class VeskoProfilingStreamer final : public engine::Widget, public IVeskoStreamer {
public:
    void OnCreated() override;
    void AddFloat(const VeskoLogger& logger, float value) override;
    void StartMarker(std::string_view marker) override;
    void StopMarker(std::string_view marker) override { StartMarker(marker); }
    void PreVeskoTick() override;
    // The number of loggers as 32 bits, and their names.
    void RecordDataLayout(std::span<const VeskoLogger> loggers);

private:
    void WriteWord(std::uint32_t word);
    void WriteName(std::string_view name);

    std::ofstream file_;
};

}  // namespace services
