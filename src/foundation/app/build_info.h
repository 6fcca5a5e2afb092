#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "foundation/app/singleton.h"

namespace foundation {

// What the build's assets/BuildInfo.txt says: the line "[BuildInfo]", then "Key: value" a line.
struct BuildInfoData {
    // Throws for another kind of text, and for a flag that is neither true nor false.
    static BuildInfoData Load(std::string_view text);
    std::string ToString() const;

    std::string AppVersion;
    std::string BuildNumber;
    std::string BuildDate;
    bool IsRetail = false;
    bool IsUnityDevelopment = false;
    std::string CompanyName;
    std::string ProductName;
    std::string iPhoneBundleIdentifier;
};

// Which build is running, and whether another one ran on this device the last time.
class BuildInfo : public Singleton<BuildInfo> {
public:
    // Also tells the device's facts (engine::DeviceInfo) the version, for the layers below the app.
    BuildInfo();

    static void Initialize() { Create(); }
    // Null when the build brings none that can be read.
    static const BuildInfoData* Data();
    static std::string AppVersion() { return Data() ? Data()->AppVersion : ""; }
    static std::string BuildNumber() { return Data() ? Data()->BuildNumber : ""; }
    static std::string LastRunBuildNumber() { return Instance() ? Instance()->lastRunBuildNumber_ : ""; }
    static bool HasBuildNumberChanged() { return Data() && BuildNumber() != LastRunBuildNumber(); }

private:
    std::optional<BuildInfoData> data_;
    std::string lastRunBuildNumber_;
};

}  // namespace foundation
