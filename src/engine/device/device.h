#pragma once

#include <memory>
#include <string>

#include "engine/device/device_info.h"
#include "engine/device/http.h"
#include "engine/device/platform.h"
#include "engine/device/settings.h"

namespace engine {

struct DeviceFolders {
    std::string persistent;  // survives updates; readable by the player's own account only
    std::string temporary;   // may be emptied between runs
    std::string package;     // what the game ships with; read-only
};

// $HERO_CLUB_DATA, or the place the desktop has for such data; and the "assets" folder next to or above the program
// (or $HERO_CLUB_ASSETS).
DeviceFolders DesktopFolders();

// The device under the game: what it stores, knows and can do.
class Device {
public:
    explicit Device(DeviceFolders folders, std::unique_ptr<engine::Platform> platform = nullptr);
    ~Device();
    Device(const Device&) = delete;
    Device& operator=(const Device&) = delete;

    // The device made last, as game code uses it; the desktop's when there is none.
    static Device& Current();

    const DeviceFolders& Folders() const { return folders_; }
    engine::Settings& Settings() { return settings_; }
    DeviceInfo& Info() { return info_; }
    engine::Platform& Platform() { return *platform_; }
    engine::Http& Http() { return http_; }

private:
    DeviceFolders folders_;
    engine::Settings settings_;
    DeviceInfo info_;
    std::unique_ptr<engine::Platform> platform_;
    engine::Http http_;
    Subscription pause_;
    Device* outer_;
};

// A device of its own for a test or a repeatable run: nothing stored yet, the same facts on every machine, everything
// deleted at the end.
class TemporaryDevice {
public:
    TemporaryDevice();
    ~TemporaryDevice();
    Device* operator->() { return device_.get(); }
    Device& operator*() { return *device_; }

private:
    std::string folder_;
    std::unique_ptr<Device> device_;
};

}  // namespace engine
