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
    {"campaign", 2127435474029541463u}, {"pvp", 8389972193652764217u},        {"guild_boss", 9109017351621159247u},
    {"shooter", 8905414226157365679u},  {"everything", 9497419881323640065u},
};

/// Names the rules of this build. Whoever judges a battle refuses one that other rules have fought, so it follows from
/// the courses: a changed rule can't keep the old name.
std::string EngineHash();

}  // namespace battle
