/*
 * Copies the content directory into a temporary folder of its own, lets a test patch files there
 * and removes the folder on destruction. The source path is relative, so tests have to run from
 * the directory that holds content.
 */
#pragma once

#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <string>

#include "engine/device/files.h"
#include "engine/device/guid.h"

namespace testing {

// The tree's content, to be changed.
class OwnContent {
public:
    OwnContent() { std::filesystem::copy("content", Path, std::filesystem::copy_options::recursive); }
    ~OwnContent() { std::filesystem::remove_all(Path); }

    void Patch(const std::string& name, const nlohmann::json& change) const {
        const std::filesystem::path file = Path + "/" + name;
        // A missing file counts as an empty object, so the patch creates it. In a merge patch,
        // null removes a key.
        auto json = nlohmann::ordered_json::parse(engine::ReadFile(file).value_or("{}"));
        json.merge_patch(change);
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file) << json;
    }

    const std::string Path = std::filesystem::temp_directory_path() / ("content-" + engine::RandomGuid());
};

}  // namespace testing
