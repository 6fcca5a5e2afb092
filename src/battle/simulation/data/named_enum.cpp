/*
 * Translates between enumeration values and text by walking the member list as it was written in
 * the source. Both directions go through FindMember, which works out each member's number along
 * the way, so nothing is stored between calls.
 */
#include "battle/simulation/data/named_enum.h"

#include <algorithm>

#include "battle/simulation/math/parse_number.h"

namespace battle::detail {

namespace {

// Cuts the text before the first comma off the list and returns it trimmed; without a comma it
// takes everything and leaves the list empty.
std::string_view TakePart(std::string_view& list) {
    const std::size_t comma = list.find(',');
    const std::string_view part = list.substr(0, comma);
    list = comma == std::string_view::npos ? std::string_view() : list.substr(comma + 1);
    return TrimBlanks(part);
}

bool SameLetters(std::string_view a, std::string_view b) {
    const auto lower = [](char letter) {
        return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 32) : letter;
    };
    return std::ranges::equal(a, b, {}, lower, lower);
}

/// Calls `visit(name, value)` for each member until it returns true.
template <class Visit>
bool FindMember(std::string_view members, Visit&& visit) {
    int64_t value = 0;
    while (!members.empty()) {
        std::string_view member = TakePart(members);
        // An explicit number restarts the count: "A, B = 5, C" gives 0, 5 and 6.
        if (const std::size_t equals = member.find('='); equals != std::string_view::npos) {
            value = ParseNumber<int64_t>(member.substr(equals + 1)).value();
            member = TrimBlanks(member.substr(0, equals));
        }
        if (visit(member, value)) return true;
        ++value;
    }
    return false;
}

}  // namespace

bool ParseEnum(std::string_view members, std::string_view text, int64_t& value) {
    value = 0;
    if (const auto number = ParseNumber<int64_t>(text)) {
        value = *number;
        return true;
    }
    // The body runs at least once, so an empty text is looked up as an empty name instead of
    // passing as 0.
    do {
        const std::string_view part = TakePart(text);
        const bool found = FindMember(members, [&](std::string_view name, int64_t memberValue) {
            if (!SameLetters(name, part)) return false;
            // Several names are combined bit by bit: members with the values 1 and 1024 give 1025.
            value |= memberValue;
            return true;
        });
        if (!found) return false;
    } while (!text.empty());
    return true;
}

std::string EnumText(std::string_view members, int64_t value) {
    std::string text;
    const bool found = FindMember(members, [&](std::string_view name, int64_t memberValue) {
        // The first member with exactly this value wins; a combination of flags without a name of
        // its own comes out as a number.
        if (memberValue != value) return false;
        text = name;
        return true;
    });
    return found ? text : std::to_string(value);
}

}  // namespace battle::detail
