#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace engine {

// Where labels find the text of a key in the player's language. Null: the key is unknown.
using StringLookup = std::function<const std::string*(std::string_view key)>;

// The game sets it once its language is known. Without it no key is known.
void SetStringLookup(StringLookup lookup);
const std::string* FindString(std::string_view key);

}  // namespace engine
