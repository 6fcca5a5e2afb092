/*
 * Compares an enum member's name with written text in one pass, skipping dashes and underscores in
 * the text alone.
 */
#include "engine/views/enum_names.h"

namespace engine {

bool SameEnumName(std::string_view member, std::string_view text) {
    const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c; };
    std::size_t i = 0;
    for (const char c : text) {
        if (c == '-' || c == '_') continue;
        if (i == member.size() || lower(member[i]) != lower(c)) return false;
        ++i;
    }
    // The member has to be used up too: "top" ends at 3 of the 7 letters of TopLeft and is no
    // match.
    return i == member.size();
}

}  // namespace engine
