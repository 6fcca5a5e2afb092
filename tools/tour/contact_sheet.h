#pragma once

#include <filesystem>
#include <span>
#include <string>
#include <vector>

namespace tour {

// Puts pictures of one size side by side, each with its file's name below it. They fill NAME.png, then NAME-2.png and so
// on: a window, on which a sheet is drawn, can't be as large as one likes. Needs a host of its own. The sheets' files.
std::vector<std::filesystem::path> WriteContactSheets(std::span<const std::filesystem::path> pictures,
                                                      const std::filesystem::path& folder, const std::string& name);

}  // namespace tour
