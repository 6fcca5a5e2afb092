#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>

#include "battle/simulation/data/record.h"

/// Defines an enumeration whose members can be read from and written as text:
///
///     BATTLE_ENUM(Team, int32_t, Home = 0, Visitor = 1)
///
/// Values are decimal numbers; a member without one follows its predecessor.
#define BATTLE_ENUM(Name, Type, ...)             \
    enum class Name : Type { __VA_ARGS__ };      \
    constexpr std::string_view MembersOf(Name) { \
        return #__VA_ARGS__;                     \
    }

/// Lets the members of an enumeration be combined and tested as flags.
#define BATTLE_FLAGS(Name)                                                       \
    constexpr Name operator|(Name a, Name b) {                                   \
        return static_cast<Name>(static_cast<std::underlying_type_t<Name>>(a) |  \
                                 static_cast<std::underlying_type_t<Name>>(b));  \
    }                                                                            \
    constexpr Name operator&(Name a, Name b) {                                   \
        return static_cast<Name>(static_cast<std::underlying_type_t<Name>>(a) &  \
                                 static_cast<std::underlying_type_t<Name>>(b));  \
    }                                                                            \
    constexpr Name operator~(Name a) {                                           \
        return static_cast<Name>(~static_cast<std::underlying_type_t<Name>>(a)); \
    }                                                                            \
    constexpr bool HasAny(Name value, Name flags) {                              \
        return (value & flags) != Name{};                                        \
    }                                                                            \
    constexpr bool HasAll(Name value, Name flags) {                              \
        return (value & flags) == flags;                                         \
    }

namespace battle {

template <class T>
concept NamedEnum = std::is_enum_v<T> && requires(T value) {
    MembersOf(value);
};

namespace detail {
/// The value that `text` names among the members (letter case doesn't matter; several names or a number are fine).
bool ParseEnum(std::string_view members, std::string_view text, int64_t& value);
/// The member's name, or the number when no member has it.
std::string EnumText(std::string_view members, int64_t value);
}  // namespace detail

/// Reads a member by its name. An empty text means "none". Throws std::invalid_argument for a name that doesn't exist.
template <NamedEnum T>
T ToEnum(std::string_view text) {
    if (text.empty()) text = "none";
    int64_t value = 0;
    if (!detail::ParseEnum(MembersOf(T{}), text, value)) {
        throw std::invalid_argument("Invalid " + std::string(TypeName<T>()) + " string: " + std::string(text));
    }
    return static_cast<T>(value);
}

template <NamedEnum T>
std::string ToText(T value) {
    return detail::EnumText(MembersOf(value), static_cast<int64_t>(value));
}

}  // namespace battle
