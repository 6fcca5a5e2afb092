#pragma once

#include <string_view>

#include "metagame/framework/config/metagame_feature_flag_config.h"
#include "ui/framework/forward.h"

namespace ui {

// A feature that is worth announcing when a chapter brings it.
struct ChapterUnlock {
    metagame::FeatureFlag Feature;
    std::string_view Icon, Text;
};

// What opens as the player enters the chapter; null when nothing does.
const ChapterUnlock* FindChapterUnlock(const metagame::MetagameProvider& provider, int chapter);

}  // namespace ui
