/*
 * Builds the clock, the remote configuration and the test groups from one set of settings, then
 * starts the configuration's download. The settings begin with addresses derived from the game
 * server's, and the device's JSON file is laid over them. The description of the device is handed
 * over as a function, not as a finished list.
 */
#include "app/remote_config/web_services.h"

#include <vector>

#include "analytics/app_info.h"
#include "analytics/pipeline/analytics.h"
#include "base/json_fill.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "foundation/app/build_info.h"
#include "foundation/app/region.h"
#include "services/network/app_date_time.h"
#include "services/remote/ab_test.h"
#include "services/remote/remote_config.h"

namespace app {
namespace {

struct ConfigAccess {
    std::string productionUrl, productionUserName, productionPassword;
    FIELDS(productionUrl, productionUserName, productionPassword)
};

struct WebSettings {
    ConfigAccess Access;
    std::string TimeUrl;
    std::vector<std::string> NtpServers;
    std::uint16_t NtpPort = 123;
    FIELDS(Access, TimeUrl, NtpServers, NtpPort)
};

WebSettings ReadWebSettings(const std::string& serverAddress) {
    WebSettings settings;
    settings.Access.productionUrl = serverAddress;
    // "host" becomes "host/time". An empty address must leave TimeUrl empty too, not turn it into
    // "/time".
    if (!serverAddress.empty()) settings.TimeUrl = serverAddress + "/time";
    // Read last, so that what the file names wins over the values derived above.
    engine::ReadFileInto(engine::Device::Current().Folders().persistent + "/web_services.json",
                         [&settings](const std::string& json) { base::FillFromJson(settings, json); });
    return settings;
}

services::RemoteConfig::Query DescribeDevice() {
    const auto& reports = analytics::Analytics::Current();
    const auto& app = analytics::AppInfo::Get();
    return {{"region", foundation::Region::Id()},
            {"language", foundation::Region::Locale()},
            {"os_v", app.DeviceOSVersion},
            {"device_type", app.DeviceType},
            {"adid", reports.AdId()},
            {"activation_date", reports.ActivationDate()},
            {"fiu", reports.FirstInstallId()},
            {"fresh_install", reports.IsFirstSession() ? "True" : "False"},
            {"platform", "android"},
            {"build_n", foundation::BuildInfo::BuildNumber()},
            {"lib_v", std::string(services::RemoteConfig::ApiVersion)},
            {"game_v", foundation::BuildInfo::AppVersion()},
            {"bundle_id", app.BundleId}};
}

}  // namespace

// Members are built in the order of their declaration and destroyed in reverse. Tests is
// constructed from Config, so it has to stay below it.
struct WebServices::Modules {
    explicit Modules(const WebSettings& settings)
        : Clock({settings.NtpServers, settings.NtpPort}, services::HTTPClock(settings.TimeUrl)),
          Config({settings.Access.productionUrl, settings.Access.productionUserName, settings.Access.productionPassword,
                  DescribeDevice}) {}

    services::AppDateTime Clock;
    services::RemoteConfig Config;
    services::ABTest Tests{Config};
};

WebServices::WebServices(const std::string& serverAddress)
    : modules_(std::make_unique<Modules>(ReadWebSettings(serverAddress))) {
    // Begins only when all the modules exist, Tests included.
    modules_->Config.Download();
}

// Defined here because unique_ptr can delete Modules only where the type is complete.
WebServices::~WebServices() = default;

}  // namespace app
