#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/ui/picture.h"

namespace ui {

using namespace engine;

// A picture whose key comes from the game's data, and may name nothing that this version has: then its fallback shows.
//
//     <AssetSpriteHandler id="icon" size="96" fallback="iconChest"/>
//
// Sprites are there at once (their pixels are read when they are first drawn), so nothing stale can ever show.
class AssetSpriteHandler final : public Widget {
public:
    void SetSprite(std::string_view newSpriteName);
    // For an empty or unknown key. Without one, nothing is drawn then.
    void SetFallback(std::string_view spriteName) { fallback_ = spriteName; }
    // Shows nothing until the next key.
    void ReleaseAsset();
    Picture& Image() const;

    void OnCreated() override;

private:
    std::string fallback_;
    std::optional<std::string> spriteName_;
};

// Atlases, whole pictures and often changed sets need no loaders of their own.
using IAssetSpriteHandler = AssetSpriteHandler;
using AssetSpriteAtlasHandler = AssetSpriteHandler;
using AssetRawImageHandler = AssetSpriteHandler;
using AssetRawImageTextureHandler = AssetSpriteHandler;
using CachedSpriteHandler = AssetSpriteHandler;

}  // namespace ui
