#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/sprite.h"

namespace engine {

// The sprites of one folder below assets/sprites, packed together.
class SpriteAtlas {
public:
    std::string name;
    std::map<std::string, SpriteRef, std::less<>> sprites;

    // Null when the atlas has none of that name.
    SpriteRef Find(std::string_view sprite) const {
        const auto found = sprites.find(sprite);
        return found == sprites.end() ? nullptr : found->second;
    }
};

// Reads an atlas that the build has packed. The pixels stay in the file until they are drawn. Throws AssetError when
// the file is broken.
std::shared_ptr<const SpriteAtlas> ReadAtlas(const std::filesystem::path& file);

}  // namespace engine
