/*
 * Gathers the facts about player, app and device into pairs of a helpdesk field's id and its text.
 * The device's description is read from the current device, while battery and network are detected
 * anew on each call. What can't be told becomes "n/a", so each field is there every time.
 */
#include "services/support/ticket_metadata.h"

#include <fmt/format.h>

#include "analytics/pipeline/player_profile.h"
#include "engine/device/device.h"

namespace services {
namespace {

const char* NetworkType(engine::Reachability reachability) {
    switch (reachability) {
        case engine::Reachability::None:
            return "None";
        case engine::Reachability::Mobile:
            return "Mobile Network";
        case engine::Reachability::LocalNetwork:
            return "WiFi";
    }
    // Reached only by a value outside the enumeration; the switch has no default.
    return "n/a";
}

}  // namespace

TicketFields GetTicketMetadata() {
    const engine::DeviceInfo& device = engine::Device::Current().Info();
    const float battery = engine::DetectBattery().level;
    // What boards say whose maker has filled in nothing.
    const bool hasModel = device.model != "System Product Name (System manufacturer)";
    // A battery level is a share: 0.5 becomes "50%" and 0.875 "87.5%", while a negative one means
    // that none is known. An API level of 34 becomes "34.0".
    return {{12585062559377, analytics::PlayerProfile::PlayerId()},
            {12805574505489, device.appName},
            {12709236023569, device.appVersion},
            {12709256359953, device.engineVersion},
            {12709209229969, device.platform},
            {12709291207185, fmt::format("{}.0", device.apiLevel)},
            {12709374881169, device.region},
            {12805570941585, device.language},
            {12709293568401, hasModel ? device.model : "n/a"},
            {12709314978833, std::to_string(device.systemMemoryMb)},
            {12709316592529, std::to_string(device.graphicsMemoryMb)},
            {12709334803985, battery < 0 ? "n/a" : fmt::format("{:g}%", battery * 100)},
            {12805517558289, NetworkType(engine::DetectReachability())},
            {12709377868433, "1.2.5"}};
}

}  // namespace services
