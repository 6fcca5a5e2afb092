/*
 * Two receivers of the telemetry's readings, which register themselves with Vesko once they are
 * created. One rebuilds a text of markers and latest values on each tick; the other appends
 * everything to a binary file, where a leading byte tells a tick's values from the start of a
 * marker.
 */
#include "services/telemetry/streamers.h"

#include <fmt/format.h>

#include <bit>

#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/views/element.h"
#include "services/telemetry/vesko.h"

namespace services {
namespace {

constexpr char DataByte = 0, MarkerByte = 1;

}  // namespace

ELEMENT(VeskoDebugStreamer, Widget, lines)
ELEMENT(VeskoProfilingStreamer, Widget)

void VeskoDebugStreamer::OnCreated() {
    Vesko::AddStreamer(*this);
}

void VeskoDebugStreamer::PreVeskoTick() {
    text_ = "Markers";
    for (const std::string& marker : markers_) text_ += "\n" + marker;
    text_ += "\nLatest Readings";
}

void VeskoDebugStreamer::AddFloat(const VeskoLogger& logger, float value) {
    text_ += fmt::format("\n{}  {:.3f}", logger.Name, value);
}

void VeskoProfilingStreamer::OnCreated() {
    const std::string& folder = engine::Device::Current().Folders().persistent;
    // Set before opening, so that a file that can't be opened throws, as does any later failed
    // write.
    file_.exceptions(std::ios::failbit | std::ios::badbit);
    file_.open(folder + "/vesko_readings.bin", std::ios::binary);
    engine::LogInfo("[Vesko] Writing profile results to {}", folder);
    // Comes last, because anything written through the streamer needs the open file.
    Vesko::AddStreamer(*this);
}

void VeskoProfilingStreamer::PreVeskoTick() {
    // The values follow without names or a count, so a reader needs the order and number from
    // RecordDataLayout.
    file_.put(DataByte);
}

void VeskoProfilingStreamer::AddFloat(const VeskoLogger&, float value) {
    WriteWord(std::bit_cast<std::uint32_t>(value));
}

void VeskoProfilingStreamer::StartMarker(std::string_view marker) {
    file_.put(MarkerByte);
    WriteName(marker);
}

void VeskoProfilingStreamer::RecordDataLayout(std::span<const VeskoLogger> loggers) {
    WriteWord(static_cast<std::uint32_t>(loggers.size()));
    for (const VeskoLogger& logger : loggers) WriteName(logger.Name);
}

void VeskoProfilingStreamer::WriteWord(std::uint32_t word) {
    // Lowest byte first, whatever the machine's own order: 0x01020304 is written as 04 03 02 01.
    for (int shift = 0; shift < 32; shift += 8) file_.put(static_cast<char>(word >> shift));
}

void VeskoProfilingStreamer::WriteName(std::string_view name) {
    std::string ascii;
    for (const char letter : name) {
        // Unsigned, because a plain char may be negative and the comparison with 0x80 would then
        // go wrong.
        const auto byte = static_cast<unsigned char>(letter);
        // Of a longer character only the first byte counts.
        if ((byte & 0xC0) != 0x80) ascii += byte < 0x80 ? letter : '?';
    }
    std::size_t length = ascii.size();
    // The length goes out seven bits at a time, lowest first, with the high bit set while more
    // follow: 300 becomes 0xAC 0x02. It is the length after the replacement, so it matches the
    // bytes written below.
    for (; length >= 0x80; length >>= 7) file_.put(static_cast<char>(length | 0x80));
    file_.put(static_cast<char>(length));
    file_ << ascii;
}

}  // namespace services
