/*
 * Condenses the sample names and values of KnownCourses, in table order, into one name of 16
 * hexadecimal digits.
 */
#include "battle/simulation/match/known_courses.h"

#include "battle/simulation/core/state_hash.h"

namespace battle {

std::string EngineHash() {
    StateHash hash;
    for (const KnownCourse& course : KnownCourses) hash.Add(course.Sample, course.Events);
    std::string name;
    // The lowest four bits come first: a value ending in 1f gives a name starting with f1.
    for (int digit = 0; digit < 16; ++digit) name += "0123456789abcdef"[hash.Value() >> (digit * 4) & 15];
    return name;
}

}  // namespace battle
