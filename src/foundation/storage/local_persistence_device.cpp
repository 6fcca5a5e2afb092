/*
 * Derives the device's file paths and some cached values from its settings. The settings are
 * opened once, under the host name of the environment.
 */
#include "foundation/storage/local_persistence_device.h"

#include "engine/device/device.h"
#include "foundation/storage/environment.h"

namespace foundation {
namespace {

const std::string& DataFolder() {
    return engine::Device::Current().Folders().persistent;
}

}  // namespace

PreferencesWrapper& LocalPersistenceDevice::Raw() {
    // Built at the first call, so the environment must be set before: a later change of the host
    // name doesn't reach these settings.
    static PreferencesWrapper settings(Addresses::Environment().MetagameUrl);
    return settings;
}

std::string LocalPersistenceDevice::CachedShortPlayerId() {
    const std::string id = CachedPlayerId();
    return id.empty() ? "-" : id.substr(0, 8);
}

std::optional<std::int32_t> LocalPersistenceDevice::Fps() {
    // -1 stands for a missing entry, and any negative value reads as not set; 0 is returned as it
    // is.
    const std::int32_t fps = Raw().GetInt("framerate", -1);
    return fps < 0 ? std::nullopt : std::optional(fps);
}

std::string LocalPersistenceDevice::GetAuthenticationFile() {
    return DataFolder() + "/" + Raw().Key("auth") + ".json";
}

std::string LocalPersistenceDevice::GetConfigsPath() {
    return DataFolder() + "/" + Raw().Key("configs");
}

std::string LocalPersistenceDevice::GetKeyFile() {
    // Unlike the paths above, this one takes nothing from the settings, so the key file is the
    // same whatever the server.
    return DataFolder() + "/device.key";
}

}  // namespace foundation
