#pragma once

#include <string_view>

namespace ui {

// A tab of the hub that a chapter brings.
struct ChapterUnlock {
    int Chapter;
    std::string_view Icon, Text;
};

inline constexpr ChapterUnlock ChapterUnlocks[] = {
    {2, "iconNavClub", "tab_club"},
    {3, "iconNavStadium", "tab_compete"},
};

// Null for a chapter that brings none.
constexpr const ChapterUnlock* FindChapterUnlock(int chapter) {
    for (const ChapterUnlock& unlock : ChapterUnlocks) {
        if (unlock.Chapter == chapter) return &unlock;
    }
    return nullptr;
}

}  // namespace ui
