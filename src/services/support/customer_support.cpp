/*
 * Ties the support provider to the base metadata: opening the support window first merges new
 * device facts into what the provider holds, then shows the window.
 */
#include "services/support/customer_support.h"

#include <utility>

#include "services/support/base_metadata_provider.h"

namespace services {

CustomerSupport::CustomerSupport(const std::shared_ptr<CustomerSupportModule::ILogger>& logger,
                                 CustomerSupportConfigurationAsset configuration)
    : supportProvider_(logger, std::move(configuration)) {
    logger->LogToConsole("Customer support module initialized successfully");
}

void CustomerSupport::SetBaseMetadata() {
    // The provider's own fields go in and come back merged, so those under other ids are handed
    // back as well.
    SetMetadata(BaseMetadataProvider::GetMetadata(supportProvider_.GetMetadata()));
}

std::shared_ptr<SupportWindow> CustomerSupport::ShowSupport() {
    SetBaseMetadata();
    return supportProvider_.ShowSupport();
}

// Without a usable settings file the fallback is a default asset, whose Prefab is empty.
DefaultCustomerSupport::DefaultCustomerSupport()
    : CustomerSupport(
          std::make_shared<CustomerSupportLogger>(),
          CustomerSupportConfigurationAsset::TryGetAssetFromProject().value_or(CustomerSupportConfigurationAsset{})) {}

}  // namespace services
