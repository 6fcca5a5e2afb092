#pragma once

#include <string>
#include <string_view>

namespace foundation {

// Changes the case of UTF-8 text letter by letter, for every script that has cases. `culture` is a language such as
// "tr" or "pt"; only Turkish differs, with its dotted and dotless i. An empty culture means rules for identifiers.
std::string ToUpper(std::string_view text, std::string_view culture = {});
std::string ToLower(std::string_view text, std::string_view culture = {});
// Lower case with an upper-case letter at the start of each word.
std::string ToTitle(std::string_view text, std::string_view culture = {});
// The first letter in upper case, the rest in lower case.
std::string ToSentence(std::string_view text, std::string_view culture = {});

// The same for all ways to write a name that readers take for one: "Özil", "ÖZIL" and "özil".
std::string FoldCase(std::string_view text);
// Also without accents, as names are searched: "Bärenbande" and "barenbande".
std::string FoldAccents(std::string_view text);

bool IsUpper(char32_t letter);
// True for a text in which there is nothing to see: only spaces, fillers, and marks without their letters.
bool IsBlank(std::string_view text);

}  // namespace foundation
