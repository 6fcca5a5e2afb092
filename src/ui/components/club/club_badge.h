#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "metagame/framework/player/club_badge_info.h"
#include "ui/components/assets/sprite_handlers.h"

namespace ui {

// A club's badge, at any size: a shape, a pattern on it and a symbol on top.
class ClubBadge final : public Widget {
public:
    std::vector<Ref<AssetSpriteHandler>> shapeImages;
    // Its outline and rim, which keep their colours.
    std::vector<Ref<AssetSpriteHandler>> rimImages;
    Ref<AssetSpriteHandler> symbolImage, patternImage;
    Color originalColor, grayscaleColor;
    // Guilds have symbols of their own: <GuildBadge/>.
    bool isOfGuild = false;

    // A club that has never chosen (mask 0) gets the first of each.
    void Setup(std::uint64_t badgeMask) { Setup(metagame::ClubBadgeInfo::FromMask(badgeMask)); }
    void Setup(const metagame::ClubBadgeInfo& badgeInfo);
    void Setup(std::string_view shapeAssetKey, std::string_view symbolAssetKey, std::string_view patternAssetKey);
    void SetupShape(std::string_view shapeAssetKey);
    // An empty key takes the layer away.
    void SetupSymbol(std::string_view symbolAssetKey) { symbolImage->SetSprite(symbolAssetKey); }
    void SetupPattern(std::string_view patternAssetKey) { patternImage->SetSprite(patternAssetKey); }
    void SetIsGrayscale(bool isGrayscale);

    void OnCreated() override { SetIsGrayscale(isGrayscale_); }

private:
    bool isGrayscale_ = false;
};

}  // namespace ui
