#pragma once

#include <cstdint>
#include <string>

namespace engine {

// Facts about the app and the device it runs on. Plain values: whoever knows better (the app about its version, the
// renderer about the graphics chip, a test about anything) writes them.
struct DeviceInfo {
    std::string appId = "com.heroclub.game";
    std::string appName = "Hero Club";
    std::string appVersion = "1.0.0";
    std::string buildNumber = "1";
    std::string engineVersion = "1.0";
    bool isEditor = false;

    std::string platform = "Android";  // what the game's servers know this build as
    std::string operatingSystem;       // name and version as the system reports them
    std::string systemVersion;
    int apiLevel = 0;
    std::string model;
    std::string uniqueId;

    std::string language = "en";   // two letters, as the device's settings have it
    std::string region = "US";     // two letters
    std::string timeZone = "UTC";  // name of the zone

    std::string processor;
    int processorCount = 1;
    int systemMemoryMb = 0;
    std::string graphicsDevice;
    int graphicsMemoryMb = 0;
    float batteryLevel = -1;  // at the start; 0 to 1, negative: no battery
};

// What this machine tells about itself; `uniqueId` stays empty.
DeviceInfo DetectDeviceInfo();

enum class PowerState { Unknown, Charging, Discharging, NotCharging, Full };

struct Battery {
    float level = -1;  // 0 to 1; negative: there is none
    PowerState state = PowerState::Unknown;
};

// The battery as it is now, from the folder in which the system describes its sources of power. It takes a few files:
// too much for every frame.
Battery DetectBattery(const char* folder = "/sys/class/power_supply");

enum class Reachability { None = 0, Mobile = 1, LocalNetwork = 2 };

// Whether the device has a way to the internet now.
Reachability DetectReachability();

// Resident and swapped-out memory of this process in kilobytes; -1 when the system doesn't tell.
std::int64_t ProcessMemoryKb();

}  // namespace engine
