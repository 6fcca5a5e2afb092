#pragma once

#include <array>
#include <cstddef>
#include <optional>
#include <string_view>
#include <type_traits>
#include <utility>

namespace engine {

// The names of an enumeration's members, taken from the compiler, so that no table has to repeat them.
// Members from 0 to EnumLimit<E> - 1 are known; an enumeration with higher values specialises the limit.
template <class E>
inline constexpr int EnumLimit = 64;

namespace detail {

template <auto Value>
constexpr std::string_view EnumMemberName() {
    // "... [with auto Value = engine::Align::Left; ...]", or "(engine::Align)7" for a value without a name.
    std::string_view text = __PRETTY_FUNCTION__;
    text.remove_prefix(text.find("Value = ") + 8);
    text = text.substr(0, text.find_first_of(";]"));
    if (text.front() == '(') return {};
    return text.substr(text.rfind(':') + 1);
}

template <class E, std::size_t... Index>
constexpr auto MakeEnumNames(std::index_sequence<Index...>) {
    return std::array<std::string_view, sizeof...(Index)>{EnumMemberName<static_cast<E>(Index)>()...};
}

template <class E>
inline constexpr auto EnumNames = MakeEnumNames<E>(std::make_index_sequence<EnumLimit<E>>());

}  // namespace detail

template <class E>
requires std::is_enum_v<E>
constexpr std::string_view EnumName(E value) {
    const auto index = static_cast<std::size_t>(value);
    return index < detail::EnumNames<E>.size() ? detail::EnumNames<E>[index] : std::string_view();
}

// Finds a member by its name without regard to case and dashes: "top-left" is TopLeft.
bool SameEnumName(std::string_view member, std::string_view text);

template <class E>
requires std::is_enum_v<E> std::optional<E> EnumFromName(std::string_view text) {
    for (std::size_t i = 0; i < detail::EnumNames<E>.size(); ++i) {
        const std::string_view name = detail::EnumNames<E>[i];
        if (!name.empty() && SameEnumName(name, text)) return static_cast<E>(i);
    }
    return std::nullopt;
}

}  // namespace engine
