#pragma once

#include <string>

namespace services::Site {

// Where the pages for people lie: terms, privacy, the server's status. Empty when this run of the game has none.
inline std::string PolicySiteBaseUrl;

// Empty without a site.
inline std::string Page(const std::string& path) {
    return PolicySiteBaseUrl.empty() ? "" : PolicySiteBaseUrl + path;
}

}  // namespace services::Site
