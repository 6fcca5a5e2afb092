/*
 * Turns the list of chapters into a table of countries that is indexed directly by chapter number.
 */
#include "metagame/progression/stages/metagame_chapters_config.h"

#include "metagame/framework/config/configuration.h"

namespace metagame {

std::vector<std::string> MetagameChaptersConfig::CountriesByChapter() const {
    std::vector<std::string> countries(Chapters.size() + 1);
    for (const ChapterConfigItem& chapter : Chapters) {
        // Numbers outside 1 to the count would index past the table or hit the reserved entry 0,
        // so such chapters are left out.
        if (chapter.Number > 0 && chapter.Number <= ChaptersCount()) {
            countries[static_cast<std::size_t>(chapter.Number)] = chapter.Country;
        }
    }
    return countries;
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameChaptersConfig>;
