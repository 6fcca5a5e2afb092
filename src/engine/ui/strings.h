#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace engine {

// The name of a text that exists in every language.
struct TextKey {
    TextKey() = default;
    TextKey(std::string key) : name(std::move(key)) {}
    TextKey(std::string_view key) : name(key) {}
    TextKey(const char* key) : name(key) {}

    std::string name;
};

// Where labels find the text of a key in the player's language. Null: the key is unknown.
using StringLookup = std::function<const std::string*(std::string_view key)>;

// The game sets it once its language is known. Until then no key is known, and none is called wrong.
void SetStringLookup(StringLookup lookup);
bool HasStrings();
const std::string* FindString(std::string_view key);

}  // namespace engine
