#pragma once

#include <string>
#include <vector>

#include "metagame/economy/seasons/player_seasons.h"
#include "ui/framework/forward.h"

namespace ui {

// What one pass has of its own; their pages are the same otherwise.
struct SeasonPass {
    static const SeasonPass& Gauntlet();
    static const SeasonPass& HeroExp();

    // Null when there is none. A season may carry a number behind its kind: then it is the one that ends last.
    metagame::SeasonRef FindSeason(const metagame::MetagameProvider& provider) const;

    std::string SeasonKind;
    std::string Section;  // of the store; also the key of the pass's name
    std::string ScoreKey;
    std::string AnalyticsName;
    std::vector<std::string> InfoKeys;
    bool RefreshesAtItsEnd = false;
};

}  // namespace ui
