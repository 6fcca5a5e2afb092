#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/record.h"
#include "services/support/helpdesk.h"
#include "services/support/support_forms.h"

namespace services {

// assets/data/CustomerSupportConfiguration.json
struct CustomerSupportConfigurationAsset {
    // Nothing when the file is missing or can't be understood.
    static std::optional<CustomerSupportConfigurationAsset> TryGetAssetFromProject();

    std::string Url() const { return subdomain.empty() ? "" : "https://" + subdomain + ".helpdesk.example"; }

    // Nothing in the game reads this key, and a package is no place for secrets: it ships empty.
    std::string reportsApiKey{};
    std::string appId{}, clientId{}, subdomain{};
    bool userCanResetAnonymousIdentity = true;
    FIELDS(reportsApiKey, appId, clientId, subdomain, userCanResetAnonymousIdentity)

    // Makes the helpdesk. Without it the start fails.
    std::function<std::unique_ptr<IHelpdesk>()> Prefab{};
    std::vector<const Form*> Forms = CustomerSupportFormConfigurationAsset::Forms();
};

}  // namespace services
