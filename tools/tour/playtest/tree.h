#pragma once

#include <filesystem>

#include "engine/assets/assets.h"

namespace tour {

// A folder of the source tree that this program was built from, found by way of its assets.
inline std::filesystem::path TreeFolder(const std::filesystem::path& folder) {
    for (const std::filesystem::path& assets : engine::Assets::DefaultRoots()) {
        if (std::filesystem::exists(assets.parent_path() / folder / "README.md")) return assets.parent_path() / folder;
    }
    return folder;
}

}  // namespace tour
