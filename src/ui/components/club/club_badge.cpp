/*
 * Builds a badge from layered images and tints it. The Setup overloads narrow from a mask to ids
 * to asset keys, and end in one setter for each layer. The tint is separate from the sprites, so
 * either can change alone.
 */
#include "ui/components/club/club_badge.h"

#include "engine/views/element.h"
#include "metagame/framework/constants/club_badge_parts.h"
#include "metagame/social/guild/guild_badge_symbols.h"

namespace ui {

void ClubBadge::Setup(const metagame::ClubBadgeInfo& badgeInfo) {
    Setup(metagame::ClubBadgeShapes().GetAssetKey(badgeInfo.ShapeId),
          isOfGuild ? metagame::GuildBadgeSymbols::GetSymbolAssetKey(badgeInfo.SymbolId)
                    : metagame::ClubBadgeSymbols().GetAssetKey(badgeInfo.SymbolId),
          metagame::ClubBadgePatterns().GetAssetKey(badgeInfo.PatternId));
}

void ClubBadge::Setup(std::string_view shapeAssetKey, std::string_view symbolAssetKey,
                      std::string_view patternAssetKey) {
    SetupShape(shapeAssetKey);
    SetupSymbol(symbolAssetKey);
    SetupPattern(patternAssetKey);
}

void ClubBadge::SetupShape(std::string_view shapeAssetKey) {
    for (const auto& image : shapeImages) image->SetSprite(shapeAssetKey);
    // The rim takes the same key as the body, so the two outlines match.
    for (const auto& image : rimImages) image->SetSprite(shapeAssetKey);
}

void ClubBadge::SetIsGrayscale(bool isGrayscale) {
    constexpr float PatternAlpha = 0.25f;
    // Remembered because OnCreated applies it again; a call before creation isn't lost.
    isGrayscale_ = isGrayscale;
    const Color color = isGrayscale ? grayscaleColor : originalColor;
    for (const auto& image : shapeImages) image->Image().SetColor(color);
    // The pattern is a quarter of the way from the tint to white: a channel of 0.4 becomes 0.55.
    patternImage->Image().SetColor(Lerp(color, Color::FromHex(0xFFFFFF), PatternAlpha));
    for (const auto& image : rimImages)
        image->Image().SetMaterial(isGrayscale ? Material::Named("greyscale") : nullptr);
}

ELEMENT(ClubBadge, Widget, shapeImages, rimImages, symbolImage, patternImage, originalColor, grayscaleColor, isOfGuild)

}  // namespace ui
