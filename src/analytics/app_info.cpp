/*
 * Gathers the app's and the device's details once and keeps them for later calls. Read takes most
 * from the engine's device info and the installation's ids from analytics where these exist, with
 * fallbacks for an empty id or activation date. Values found at the first Get stay until Forget,
 * even if analytics come into being later.
 */
#include "analytics/app_info.h"

#include <ctime>
#include <optional>

#include "analytics/pipeline/analytics.h"
#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "engine/device/guid.h"
#include "engine/device/hash.h"
#include "foundation/storage/local_persistence_device.h"

namespace analytics {
namespace {

using foundation::LocalPersistenceDevice;

// Get hands out references into this, so none may be used after Forget.
std::optional<AppInfo> known;

// The first version number in a text such as "Android OS 14.10.2 / API-34".
std::string VersionIn(const std::string& text) {
    constexpr const char* digits = "0123456789";
    const std::size_t begin = text.find_first_of(digits);
    if (begin == std::string::npos) return {};
    // In the example above the number begins at 11 and ends at 18, which gives "14.10.2". Dots at
    // the end are cut, so "12." gives "12"; the first digit stops that loop.
    std::size_t end = text.find_first_not_of("0123456789.", begin);
    if (end == std::string::npos) end = text.size();
    while (text[end - 1] == '.') --end;
    return text.substr(begin, end - begin);
}

// Some device's own id, in the form of an installation id.
std::string IdFrom(const std::string& text) {
    return engine::GuidText(engine::Md5(text));
}

// The date in the device's own time zone. It takes ten characters and a terminator, which fit the
// buffer.
std::string Today() {
    const std::time_t now = static_cast<std::time_t>(engine::FrameLoop::Current().UtcSeconds());
    std::tm local{};
    localtime_r(&now, &local);
    char text[16];
    return std::string(text, std::strftime(text, sizeof text, "%Y-%m-%d", &local));
}

AppInfo Read() {
    const engine::DeviceInfo& device = engine::Device::Current().Info();
    const bool reports = Analytics::Exists();
    AppInfo info;
    info.BundleId = device.appId;
    info.AppVersion = device.appVersion;
    info.BuildNumber = device.buildNumber;
    info.DeviceRegion = device.region;
    info.DeviceLanguage = device.language;
    info.DeviceType = device.model;
    info.DeviceOSVersion = device.systemVersion.empty() ? VersionIn(device.operatingSystem) : device.systemVersion;
    info.PlatformName = device.isEditor ? "" : "android";
    if (reports) {
        info.Fiu = Analytics::Current().FirstInstallId();
        info.Adid = Analytics::Current().AdId();
        info.ActivationDate = Analytics::Current().ActivationDate();
    }
    // The same device id gives the same result each time, so this fallback need not be stored.
    if (info.Fiu.empty()) info.Fiu = IdFrom(device.uniqueId);
    if (info.ActivationDate.empty()) info.ActivationDate = LocalPersistenceDevice::ActivationDate();
    // Neither analytics nor the device's storage knows a date, so today's is stored and later runs
    // find it again.
    if (info.ActivationDate.empty()) {
        info.ActivationDate = Today();
        LocalPersistenceDevice::SetActivationDate(info.ActivationDate);
    }
    return info;
}

}  // namespace

const AppInfo& AppInfo::Get() {
    if (!known) known = Read();
    return *known;
}

void AppInfo::Forget() {
    known.reset();
}

std::string AppInfo::GameLanguage() {
    return LocalPersistenceDevice::Language();
}

// In the editor, where the platform's name is empty, the letter is "u", as in "v1.2.3-u (456)".
std::string AppInfo::FullVersionString() const {
    return "v" + AppVersion + "-" + PlatformShortName() + " (" + BuildNumber + ")";
}

}  // namespace analytics
