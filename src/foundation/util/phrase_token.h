#pragma once

#include <string>

namespace foundation {

// What a sign-in service makes of a name and its phrase: the same on every device, and all that the game's server gets
// to know of the phrase.
std::string TokenOfPhrase(const std::string& service, const std::string& name, const std::string& phrase);

}  // namespace foundation
