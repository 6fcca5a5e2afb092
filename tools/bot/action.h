#pragma once

#include <initializer_list>
#include <string_view>
#include <vector>

#include "player.h"

namespace bot {

// Something that players do on the game's screens.
struct Action {
    std::string_view Name;
    // Does it with something that the player picks. False, and nothing is done, when the screens don't allow it now.
    bool (*Do)(Player&);
};

// The actions of one feature. A file below actions/ is all it takes to add some.
class Actions {
public:
    Actions(std::initializer_list<Action> actions);
    // In the order of their names.
    static std::vector<Action> All();
};

}  // namespace bot
