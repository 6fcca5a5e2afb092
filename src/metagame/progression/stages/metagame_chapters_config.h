#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/record.h"

namespace metagame {

// The campaign's chapters.
struct MetagameChaptersConfig {
    struct ChapterConfigItem {
        std::int32_t Number = 0;  // from 1
        std::string Country;
        FIELDS(Number, Country)
    };

    std::int32_t ChaptersCount() const { return static_cast<std::int32_t>(Chapters.size()); }
    // By chapter number; the first entry stays empty.
    std::vector<std::string> CountriesByChapter() const;

    std::vector<ChapterConfigItem> Chapters;

    FIELDS(Chapters)
};

}  // namespace metagame
