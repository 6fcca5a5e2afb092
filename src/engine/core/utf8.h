#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace engine {

// Text is UTF-8 everywhere. Bytes that aren't read as U+FFFD, so that every string can be shown.

// Takes the first character off the text.
char32_t NextCharacter(std::string_view& text);
void AppendCharacter(std::string& text, char32_t character);
bool IsUtf8(std::string_view text);
// Replaces what isn't UTF-8.
std::string ToValidUtf8(std::string_view text);
std::u32string ToCharacters(std::string_view text);
std::string FromCharacters(std::u32string_view characters);
std::size_t CharacterCount(std::string_view text);
// The first characters of a text, none cut in half.
std::string_view FirstCharacters(std::string_view text, std::size_t count);

}  // namespace engine
