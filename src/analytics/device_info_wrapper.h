/*
 * Passes each question of session::IDeviceInfoRetriever on to AppInfo and keeps no copy, so every
 * answer is what AppInfo holds at the moment of the call.
 */
#pragma once

#include "analytics/app_info.h"
#include "session/client/device_info_retriever.h"

namespace analytics {

// The app's facts as the session's handshake asks for them.
class DeviceInfoWrapper final : public session::IDeviceInfoRetriever {
public:
    std::string FIU() const override { return AppInfo::Get().Fiu; }
    std::string BundleId() const override { return AppInfo::Get().BundleId; }
    std::string DeviceType() const override { return AppInfo::Get().DeviceType; }
    std::string OSVersion() const override { return AppInfo::Get().DeviceOSVersion; }
    std::string Region() const override { return AppInfo::Get().DeviceRegion; }
    std::string Language() const override { return AppInfo::Get().DeviceLanguage; }
    std::string AdId() const override { return AppInfo::Get().Adid; }
    // Comes from a function of AppInfo itself, not from a field of the instance that Get()
    // returns.
    std::string GameLanguage() const override { return AppInfo::GameLanguage(); }
};

}  // namespace analytics
