/*
 * Copies the content folder of the source tree to a temporary one, writes the given files over the
 * copy and removes it with the object, which therefore has to outlive every reader of the folder.
 */
#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <utility>

#include "engine/device/files.h"
#include "metagame/local_game.h"

namespace testing {

// The game's own content with some files replaced, named as below content/.
class GameContent {
public:
    // Process id and object address keep the folders of tests that run at the same time apart.
    explicit GameContent(const std::map<std::string, std::string>& files)
        : folder_(std::filesystem::temp_directory_path() / ("content-" + std::to_string(::getpid()) + "-" +
                                                            std::to_string(reinterpret_cast<std::uintptr_t>(this)))) {
        std::filesystem::copy(HC_SOURCE_DIR "/content", folder_, std::filesystem::copy_options::recursive);
        for (const auto& [name, json] : files) engine::WriteFile(folder_ / (name + ".json"), json);
    }
    ~GameContent() { std::filesystem::remove_all(folder_); }
    GameContent(const GameContent&) = delete;

    std::string Folder() const { return folder_; }

private:
    std::filesystem::path folder_;
};

}  // namespace testing
