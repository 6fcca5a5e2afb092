#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace battle {

/// What the rules come to: the course that each sample battle of content/matches takes, condensed. The tests play them
/// and say what belongs here after a rule was changed on purpose.
struct KnownCourse {
    std::string_view Sample;
    uint64_t Events;
};
inline constexpr KnownCourse KnownCourses[] = {
    {"campaign", 2789162601264785697u}, {"pvp", 1121837577016102151u},         {"guild_boss", 12409728730563941192u},
    {"shooter", 12245731406094889578u}, {"everything", 11854298124302088400u},
};

/// Names the rules of this build. Whoever judges a battle refuses one that other rules have fought, so it follows from
/// the courses: a changed rule can't keep the old name.
std::string EngineHash();

}  // namespace battle
