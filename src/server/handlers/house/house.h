#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/record.h"

namespace server {

class RouteContext;

// Company for players who are alone on their server: content/server/house.json.
struct House {
    struct Club {
        std::string Name;
        std::uint64_t BadgeId = 0;
        std::int64_t Score = 0;           // at the start of a season of the ladders
        std::int32_t Level = 1;           // of its heroes
        std::int32_t Stage = 1;           // of the campaign
        std::int32_t Floor = 1;           // of the world tower; in a faction's, a sixth of it for each such hero
        std::vector<std::string> Heroes;  // five for each team
        FIELDS(Name, BadgeId, Score, Level, Stage, Floor, Heroes)
    };
    struct OpenGuild {
        std::string Name;
        std::uint64_t BadgeId = 0;
        std::string Announcement;
        std::uint64_t Exp = 0;
        std::vector<std::string> Clubs;  // by name; the first one leads
        FIELDS(Name, BadgeId, Announcement, Exp, Clubs)
    };

    static const House& Get(const RouteContext& context);

    std::vector<Club> Clubs;
    std::vector<OpenGuild> Guilds;
    FIELDS(Clubs, Guilds)
};

}  // namespace server
