#pragma once

#include <cstddef>
#include <string_view>
#include <tuple>
#include <utility>

/// Stands at the end of a plain record and names its fields in order, which is all that printing it, hashing it and
/// its JSON form need:
///
///     struct Example {
///         int Count = 0;
///         Vec2 Position;
///         FIELDS(Count, Position)
///     };
#define FIELDS(...)                                  \
    constexpr auto Fields() {                        \
        return std::tie(__VA_ARGS__);                \
    }                                                \
    constexpr auto Fields() const {                  \
        return std::tie(__VA_ARGS__);                \
    }                                                \
    static constexpr std::string_view FieldNames() { \
        return #__VA_ARGS__;                         \
    }

namespace base {

template <class T>
concept Record = requires {
    T::FieldNames();
};

/// Calls `visit(name, value)` for every field of a record, in order.
template <class R, class Visit>
void ForEachField(R& record, Visit&& visit) {
    std::string_view names = record.FieldNames();
    const auto next = [&names] {
        const std::size_t end = names.find(',');
        const std::string_view name = names.substr(0, end);
        names = end == std::string_view::npos ? std::string_view() : names.substr(names.find_first_not_of(", ", end));
        return name;
    };
    std::apply([&](auto&... fields) { (visit(next(), fields), ...); }, record.Fields());
}

/// The unqualified name of a type.
template <class T>
consteval std::string_view TypeName() {
    std::string_view name = __PRETTY_FUNCTION__;
    name = name.substr(name.find("T = ") + 4);
    name = name.substr(0, name.find_first_of(";]"));
    return name.substr(name.rfind(':') + 1);
}

}  // namespace base
