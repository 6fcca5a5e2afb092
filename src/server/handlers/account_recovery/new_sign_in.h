#pragma once

#include <string>

namespace server {

class RouteContext;

struct SignIn {
    std::string Name, Phrase;
};

// For a player who has lost their device and their phrase: with these two, the sign-in with Google Play brings their
// club back, and with those from before no longer.
SignIn MakeNewSignIn(RouteContext& context);

}  // namespace server
