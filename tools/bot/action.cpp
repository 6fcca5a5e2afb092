/*
 * Gathers the actions that Actions objects hand in from wherever they are defined, and gives them
 * out as one list sorted by name.
 */
#include "action.h"

#include <algorithm>

namespace bot {

namespace {

// A static inside a function is made at its first use, so Actions objects at namespace scope can
// register in whatever order the linker runs them. That order isn't fixed between source files,
// which is why All sorts a copy.
std::vector<Action>& Registered() {
    static std::vector<Action> actions;
    return actions;
}

}  // namespace

Actions::Actions(std::initializer_list<Action> actions) {
    Registered().insert(Registered().end(), actions);
}

std::vector<Action> Actions::All() {
    std::vector<Action> actions = Registered();
    std::ranges::sort(actions, {}, &Action::Name);
    return actions;
}

}  // namespace bot
