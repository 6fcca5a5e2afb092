/*
 * Gathers player, app and device facts into text values keyed by numeric field id. Small helpers
 * turn raw readings into readable English, with "n/a" where a reading tells nothing, and
 * GetMetadata joins the results with the fields handed in. Nothing is kept here between calls, so
 * newer values need a new call.
 */
#include "services/support/base_metadata_provider.h"

#include <fmt/format.h>
#include <unicode/locid.h>
#include <unicode/unistr.h>

#include "analytics/pipeline/player_profile.h"
#include "engine/device/device.h"

namespace services::BaseMetadataProvider {
namespace {

// Region "DE" gives "Germany (DE)". The "en" only fills the locale's language slot; the country
// name comes from the region alone.
std::string GetRegion(const engine::DeviceInfo& device) {
    icu::UnicodeString name;
    icu::Locale("en", device.region.c_str()).getDisplayCountry(icu::Locale::getEnglish(), name);
    std::string text;
    return name.toUTF8String(text) + " (" + device.region + ")";
}

std::string GetLanguage(const engine::DeviceInfo& device) {
    icu::UnicodeString name;
    icu::Locale(device.language.c_str()).getDisplayLanguage(icu::Locale::getEnglish(), name);
    std::string text;
    return name.toUTF8String(text);
}

std::string GetDeviceModel(const engine::DeviceInfo& device) {
    // What boards say whose maker has filled in nothing.
    return device.model == "System Product Name (System manufacturer)" ? "n/a" : device.model;
}

std::string GetBatteryLevel() {
    const float level = engine::DetectBattery().level;
    // A negative level counts as no reading. Otherwise the fraction becomes a percentage without
    // trailing zeros: 0.5 gives "50%" and 0.875 gives "87.5%".
    return level < 0 ? "n/a" : fmt::format("{:g}%", level * 100);
}

const char* GetNetworkType() {
    switch (engine::DetectReachability()) {
        case engine::Reachability::None:
            return "None";
        case engine::Reachability::Mobile:
            return "Mobile Network";
        case engine::Reachability::LocalNetwork:
            return "WiFi";
    }
    // Reached only for a value outside the three cases above.
    return "n/a";
}

}  // namespace

TicketFields GetMetadata(const TicketFields& ofProvider) {
    const engine::DeviceInfo& device = engine::Device::Current().Info();
    TicketFields metadata = {{12585062559377, analytics::PlayerProfile::PlayerId()},
                             {12805574505489, device.appName},
                             {12709236023569, device.appVersion},
                             {12709256359953, device.engineVersion},
                             {12709209229969, device.platform},
                             {12709291207185, fmt::format("{}.0", device.apiLevel)},
                             {12709374881169, GetRegion(device)},
                             {12805570941585, GetLanguage(device)},
                             {12709293568401, GetDeviceModel(device)},
                             {12709314978833, std::to_string(device.systemMemoryMb)},
                             {12709316592529, std::to_string(device.graphicsMemoryMb)},
                             {12709334803985, GetBatteryLevel()},
                             {12805517558289, GetNetworkType()}};
    // Values just read win: an id filled above keeps its new value, so an older one passed in
    // under the same id can't replace it. Other ids are carried over.
    for (const auto& [id, value] : ofProvider)
        if (!metadata.Contains(id)) metadata[id] = value;
    return metadata;
}

}  // namespace services::BaseMetadataProvider
