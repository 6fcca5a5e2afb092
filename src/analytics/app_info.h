#pragma once

#include <string>

namespace analytics {

// What the game tells servers and services about itself and the device. Read once, when it is first asked for; only
// the language follows the player's later choice.
struct AppInfo {
    std::string BundleId, AppVersion, BuildNumber;
    std::string DeviceRegion, DeviceLanguage, DeviceType, DeviceOSVersion;
    std::string Fiu;  // names this installation
    std::string Adid;
    std::string ActivationDate;
    std::string PlatformName;  // "android"; empty in the editor

    static const AppInfo& Get();
    // Reads everything anew, for tests.
    static void Forget();
    static std::string GameLanguage();

    std::string PlatformShortName() const { return PlatformName.empty() ? "u" : PlatformName.substr(0, 1); }
    // "v1.2.3-a (456)"
    std::string FullVersionString() const;
};

}  // namespace analytics
