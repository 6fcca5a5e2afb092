#pragma once

#include <filesystem>
#include <span>

namespace tour {

// Puts pictures of one size side by side, each with its file's name below it. Needs a host of its own.
void WriteContactSheet(std::span<const std::filesystem::path> pictures, const std::filesystem::path& file);

}  // namespace tour
