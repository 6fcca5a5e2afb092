/*
 * Holds the looks of a chapter's card and mixes two of them. Of gives the fixed look of a state,
 * and Lerp blends every field between two looks, which lets a card grow or shrink smoothly from
 * one state into the next.
 */
#include "ui/screens/campaign/map/world_map_item_properties.h"

#include <algorithm>

#include "engine/motion/tween.h"
#include "ui/components/theme_color.h"

namespace ui {

WorldMapItemProperties WorldMapItemProperties::Of(ChapterState state) {
    const auto c = ThemeColor;
    // The current chapter is the largest and has no sway, so it stands in the middle. Of the three
    // marks only the ball is named; the others keep their default of 0 and stay invisible.
    if (state == ChapterState::Current) {
        return {.RootSize = {900, 500},
                .Sway = 0,
                .ElementsScale = 1.35f,
                .TrophySlopeAngle = 8,
                .FrameColor = c("gold"),
                .ChapterGlowColor = c("goldLight"),
                .ChapterImageOverlayColor = c("night/0"),
                .ChapterNumberBgColor = c("fire"),
                .TrophyPanelColor = c("blue"),
                .TrophyColor = c("#FFFFFF"),
                .TrophyRayColor = c("#FFFFFFA0"),
                .BallAlpha = 1};
    }
    if (state == ChapterState::Previous) {
        return {.RootSize = {740, 290},
                .Sway = 90,
                .ElementsScale = 1,
                .TrophySlopeAngle = 14,
                .FrameColor = c("cream"),
                .ChapterGlowColor = c("goldLight/0"),
                .ChapterImageOverlayColor = c("night/0.1"),
                .ChapterNumberBgColor = c("nature"),
                .TrophyPanelColor = c("good"),
                .TrophyColor = c("#FFFFFF"),
                .TrophyRayColor = c("#FFFFFF40"),
                .CheckAlpha = 1};
    }
    // What is left is Upcoming. It has the size and sway of a previous chapter, so those two
    // differ only in colours and mark.
    return {.RootSize = {740, 290},
            .Sway = 90,
            .ElementsScale = 1,
            .TrophySlopeAngle = 14,
            .FrameColor = c("disabled"),
            .ChapterGlowColor = c("goldLight/0"),
            .ChapterImageOverlayColor = c("night/0.45"),
            .ChapterNumberBgColor = c("disabled"),
            .TrophyPanelColor = c("navy"),
            .TrophyColor = c("#4A5490"),
            .TrophyRayColor = c("#FFFFFF00"),
            .LockAlpha = 1};
}

WorldMapItemProperties WorldMapItemProperties::Lerp(const WorldMapItemProperties& from,
                                                    const WorldMapItemProperties& to, float t) {
    using Look = WorldMapItemProperties;
    Look look;
    // Goes through the fields by member pointer and blends each in turn. The share is held between
    // 0 and 1: from Upcoming to Current, a t of 1.2 counts as 1 and gives a height of 500, not
    // more.
    const auto blend = [&](auto... fields) {
        ((look.*fields = engine::Blend(from.*fields, to.*fields, std::clamp(t, 0.0f, 1.0f))), ...);
    };
    // A field added to the struct has to be named here too, or the blended look keeps its default
    // value.
    blend(&Look::RootSize, &Look::Sway, &Look::ElementsScale, &Look::TrophySlopeAngle, &Look::FrameColor,
          &Look::ChapterGlowColor, &Look::ChapterImageOverlayColor, &Look::ChapterNumberBgColor,
          &Look::TrophyPanelColor, &Look::TrophyColor, &Look::TrophyRayColor, &Look::CheckAlpha, &Look::BallAlpha,
          &Look::LockAlpha);
    return look;
}

}  // namespace ui
