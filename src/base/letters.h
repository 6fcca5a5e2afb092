#pragma once

#include <algorithm>
#include <string>
#include <string_view>

namespace base {

// The letter case of names in data and code, where only A to Z count. What people read or write has letters of its own:
// foundation/util/text_case.h.
constexpr char ToLower(char letter) {
    return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter - 'A' + 'a') : letter;
}
inline std::string ToLower(std::string text) {
    for (char& letter : text) letter = ToLower(letter);
    return text;
}
inline bool SameLetters(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, [](char x, char y) { return ToLower(x) == ToLower(y); });
}

}  // namespace base
