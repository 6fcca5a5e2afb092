#pragma once

#include <string>
#include <vector>

#include "engine/ui/intent.h"

namespace engine {

class Sight;

// Something on the screen that a player should not get to see.
struct Problem {
    Flaw flaw;
    std::string where;  // the element's file and line, and those of the elements that include that file
    std::string what;

    std::string Text() const { return where.empty() ? what : where + ": " + what; }
};

// In canvas units.
inline constexpr float SmallestText = 26, SmallestControl = 96;

// Each element of a view file is named once for a flaw, however many cells of a list were made from it.
std::vector<Problem> FindProblems(const Sight& sight);

}  // namespace engine
