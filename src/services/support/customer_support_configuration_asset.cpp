/*
 * Builds the support settings from a JSON file in the package's data folder.
 */
#include "services/support/customer_support_configuration_asset.h"

#include "base/json_fill.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "services/support/local_helpdesk.h"

namespace services {

std::optional<CustomerSupportConfigurationAsset> CustomerSupportConfigurationAsset::TryGetAssetFromProject() {
    const std::string file = engine::Device::Current().Folders().package + "/data/CustomerSupportConfiguration.json";
    // Prefab is set here because it isn't among the FIELDS and so can't come from the JSON.
    CustomerSupportConfigurationAsset asset{.Prefab = [] { return std::make_unique<LocalHelpdesk>(); }};
    try {
        const auto text = engine::ReadFile(file);
        // A missing file gives nothing without a log line, while an exception below is logged with
        // the path.
        if (!text) return {};
        base::FillFromJson(asset, *text);
    } catch (const std::exception& error) {
        engine::LogError("{}: {}", file, error.what());
        return {};
    }
    return asset;
}

}  // namespace services
