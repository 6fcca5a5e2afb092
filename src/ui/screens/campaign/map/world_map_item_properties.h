#pragma once

#include "engine/core/geometry.h"

namespace ui {

// Where a chapter lies on the player's way.
enum class ChapterState { Previous, Current, Upcoming };

constexpr ChapterState GetChapterState(int chapter, int currentChapter) {
    if (chapter == currentChapter) return ChapterState::Current;
    return chapter < currentChapter ? ChapterState::Previous : ChapterState::Upcoming;
}

// How a chapter's card looks in one state, or on its way to another.
struct WorldMapItemProperties {
    static WorldMapItemProperties Of(ChapterState state);
    // `t` counts from 0 to 1, and no further.
    static WorldMapItemProperties Lerp(const WorldMapItemProperties& from, const WorldMapItemProperties& to, float t);

    engine::Vec2 RootSize;
    float Sway = 0;  // how far it stands from the middle, to the left and the right in turn
    float ElementsScale = 1;
    float TrophySlopeAngle = 0;
    engine::Color FrameColor, ChapterGlowColor, ChapterImageOverlayColor, ChapterNumberBgColor;
    engine::Color TrophyPanelColor, TrophyColor, TrophyRayColor;
    // The mark beside the pin's number.
    float CheckAlpha = 0, BallAlpha = 0, LockAlpha = 0;
};

}  // namespace ui
