#pragma once

#include <cstdint>
#include <initializer_list>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "base/record.h"

/// Defines an enumeration that data files hold, with members of any value:
///
///     NAMED_ENUM(Team, int32_t, Home = 0, Visitor = 1)
///
/// Values are decimal numbers; a member without one follows its predecessor.
#define NAMED_ENUM(Name, Type, ...)              \
    enum class Name : Type { __VA_ARGS__ };      \
    using ::base::ToEnum;                        \
    using ::base::ToText;                        \
    constexpr std::string_view MembersOf(Name) { \
        return #__VA_ARGS__;                     \
    }

/// Lets the members of an enumeration be combined and tested as flags.
#define ENUM_FLAGS(Name)                                                         \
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

namespace base {

template <class T>
concept NamedEnum = std::is_enum_v<T> && requires(T value) {
    MembersOf(value);
};

struct EnumMember {
    std::string_view name;
    std::int64_t value;
};

namespace detail {

/// The members that NAMED_ENUM was given.
std::vector<EnumMember> ReadMembers(std::string_view list);
/// The members among the compiler's descriptions of the values 0, 1, 2 and so on.
std::vector<EnumMember> ReadMembers(std::initializer_list<const char*> descriptions);

template <auto Value>
constexpr const char* Describe() {
    return __PRETTY_FUNCTION__;
}

template <class E, std::size_t... Index>
std::vector<EnumMember> ReadMembers(std::index_sequence<Index...>) {
    return ReadMembers({Describe<static_cast<E>(Index)>()...});
}

/// Nothing when no member has that value.
std::string_view NameOf(std::span<const EnumMember> members, std::int64_t value);
std::optional<std::int64_t> ValueOf(std::span<const EnumMember> members, std::string_view name);
/// The value that `text` names among the members (letter case doesn't matter; several names or a number are fine).
bool ParseEnum(std::span<const EnumMember> members, std::string_view text, std::int64_t& value);

}  // namespace detail

/// The members of any enumeration: all those of a NAMED_ENUM, and of another the ones from 0 to 63.
template <class E>
requires std::is_enum_v<E> std::span<const EnumMember> EnumMembers() {
    static const std::vector<EnumMember> members = [] {
        if constexpr (NamedEnum<E>) {
            return detail::ReadMembers(MembersOf(E{}));
        } else {
            return detail::ReadMembers<E>(std::make_index_sequence<64>());
        }
    }();
    return members;
}

/// Empty when no member has that value.
template <class E>
requires std::is_enum_v<E> std::string_view EnumName(E value) {
    return detail::NameOf(EnumMembers<E>(), static_cast<std::int64_t>(value));
}

/// Finds one member by its name without regard to case and dashes: "top-left" is TopLeft.
template <class E>
requires std::is_enum_v<E> std::optional<E> EnumFromName(std::string_view text) {
    if (const auto value = detail::ValueOf(EnumMembers<E>(), text)) return static_cast<E>(*value);
    return std::nullopt;
}

/// Reads a value as data files write it: a name, several, or a number. An empty text means "none". Throws
/// std::invalid_argument for a name that doesn't exist.
template <NamedEnum T>
T ToEnum(std::string_view text) {
    if (text.empty()) text = "none";
    std::int64_t value = 0;
    if (!detail::ParseEnum(EnumMembers<T>(), text, value)) {
        throw std::invalid_argument("Invalid " + std::string(TypeName<T>()) + " string: " + std::string(text));
    }
    return static_cast<T>(value);
}

/// The member's name, or the number when no member has it.
template <NamedEnum T>
std::string ToText(T value) {
    const std::string_view name = EnumName(value);
    return name.empty() ? std::to_string(static_cast<std::int64_t>(value)) : std::string(name);
}

}  // namespace base
