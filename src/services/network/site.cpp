/*
 * Joins base address, path and lower-cased language id; no slash is put between base and path, so
 * one of them must bring it.
 */
#include "services/network/site.h"

#include "foundation/localization/localization_manager.h"
#include "foundation/util/text_case.h"

namespace services::Site {

std::string Page(const std::string& path) {
    if (PolicySiteBaseUrl.empty()) return {};
    return PolicySiteBaseUrl + path +
           "?fl=" + foundation::ToLower(foundation::LocalizationManager::SelectedLanguageId());
}

}  // namespace services::Site
