/*
 * Builds tables of enumeration members from text and looks names and values up in them. One reader
 * splits the list kept by NAMED_ENUM, the other picks names out of the compiler's descriptions,
 * and the lookups take either table. The names are views into the text that was read, so that text
 * has to outlive the table, as string literals do.
 */
#include "base/named_enum.h"

#include <algorithm>

#include "base/letters.h"
#include "base/parse_number.h"

namespace base::detail {

namespace {

// Moves `list` past the comma, or empties it when there is none, which is what ends the callers'
// loops: "A, B" yields "A" and leaves " B".
std::string_view TakePart(std::string_view& list) {
    const std::size_t comma = list.find(',');
    const std::string_view part = list.substr(0, comma);
    list = comma == std::string_view::npos ? std::string_view() : list.substr(comma + 1);
    return TrimBlanks(part);
}

const EnumMember* FindMember(std::span<const EnumMember> members, std::string_view name) {
    const auto member =
        std::ranges::find_if(members, [&](const EnumMember& known) { return SameLetters(known.name, name); });
    return member == members.end() ? nullptr : &*member;
}

}  // namespace

std::vector<EnumMember> ReadMembers(std::string_view list) {
    std::vector<EnumMember> members;
    for (std::int64_t value = 0; !list.empty(); ++value) {
        std::string_view name = TakePart(list);
        if (const std::size_t equals = name.find('='); equals != std::string_view::npos) {
            // The loop's increment goes on from here, so "A = 5, B" gives 5 and 6. Text that isn't
            // a decimal number makes value() throw.
            value = ParseNumber<std::int64_t>(name.substr(equals + 1)).value();
            name = TrimBlanks(name.substr(0, equals));
        }
        members.push_back({name, value});
    }
    return members;
}

std::vector<EnumMember> ReadMembers(std::initializer_list<const char*> descriptions) {
    std::vector<EnumMember> members;
    std::int64_t value = 0;
    for (std::string_view text : descriptions) {
        // "... [with auto Value = engine::Align::Left]", or "(engine::Align)7" for a value without a name.
        text.remove_prefix(text.find("Value = ") + 8);
        text = text.substr(0, text.find_first_of(";]"));
        if (text.front() != '(') members.push_back({text.substr(text.rfind(':') + 1), value});
        // Values without a name count too, or the names after a gap would get too low a value.
        ++value;
    }
    return members;
}

std::string_view NameOf(std::span<const EnumMember> members, std::int64_t value) {
    const auto member = std::ranges::find(members, value, &EnumMember::value);
    return member == members.end() ? std::string_view() : member->name;
}

std::optional<std::int64_t> ValueOf(std::span<const EnumMember> members, std::string_view name) {
    std::string letters(name);
    std::erase_if(letters, [](char letter) { return letter == '-' || letter == '_'; });
    const EnumMember* member = FindMember(members, letters);
    return member ? std::optional(member->value) : std::nullopt;
}

bool ParseEnum(std::span<const EnumMember> members, std::string_view text, std::int64_t& value) {
    if (const auto number = ParseNumber<std::int64_t>(text)) {
        value = *number;
        return true;
    }
    // Names are combined as bits: members 1 and 4 give 5. After a failure `value` can hold the
    // bits of earlier names.
    value = 0;
    do {
        const EnumMember* member = FindMember(members, TakePart(text));
        if (!member) return false;
        value |= member->value;
    } while (!text.empty());
    return true;
}

}  // namespace base::detail
