#pragma once

#include <string>

namespace services::Site {

// Where the pages for people lie: terms, privacy, the server's status. Empty when this run of the game has none.
inline std::string PolicySiteBaseUrl;

// The page in the game's language; empty without a site.
std::string Page(const std::string& path);

}  // namespace services::Site
