#pragma once

#include <filesystem>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>
#include <string>

namespace content {

using Json = nlohmann::ordered_json;

inline const std::filesystem::path Source = HC_SOURCE_DIR;

// A file by its path from the top folder, without ".json".
inline const Json& File(const std::string& name) {
    static std::map<std::string, Json> files;
    const auto [file, isNew] = files.try_emplace(name);
    if (isNew) file->second = Json::parse(std::ifstream(Source / (name + ".json")));
    return file->second;
}

}  // namespace content
