#pragma once

#include <array>
#include <cmath>
#include <concepts>
#include <cstdint>
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

#include "base/base64.h"
#include "base/json_value.h"
#include "base/letters.h"
#include "base/named_enum.h"
#include "base/record.h"

// Fills plain records from JSON, in place:
//
//     struct ChestConfig {
//         std::string Type;
//         std::vector<std::int32_t> Amounts;
//         FIELDS(Type, Amounts)
//     };
//     base::FillFromJson(chest, R"({"type": "gold", "amounts": [1, 2]})");
//
// Members are found by their field's name, in any letter case; unknown ones are ignored, and a field that the text
// doesn't mention stays as it was. Lists are emptied first. Maps keep the entries that the text doesn't mention. Enum
// members stand by name or number, bytes (std::vector<std::uint8_t>) in base64, the two parts of a pair as Item1 and
// Item2.
//
// Include it in source files only. A type of another kind joins with a function FillValue(JsonValue, T&) beside it.
namespace base {

// Finds members among the names of a record's fields. They mostly come in the same order, so the search begins where
// the last one ended.
class FieldNames {
public:
    explicit FieldNames(std::string_view commaSeparated);
    // The number of fields when there is none of that name.
    std::size_t Find(std::string_view name, std::size_t first) const;
    std::string_view operator[](std::size_t field) const { return names_[field]; }

private:
    std::vector<std::string_view> names_;
};

namespace detail {

template <class T>
concept Map = requires(T map) {
    typename T::value_type::first_type;
    typename T::value_type::second_type;
    map[std::declval<const std::remove_const_t<typename T::value_type::first_type>&>()];
};

[[noreturn]] void ThrowUnknownName(std::string_view name);
[[noreturn]] void ThrowTooLarge();

}  // namespace detail

template <Record T>
void FillValue(JsonValue json, T& record);
template <class T>
void FillValue(JsonValue json, std::vector<T>& list);
template <detail::Map T>
void FillValue(JsonValue json, T& map);
template <class T>
void FillValue(JsonValue json, std::optional<T>& value);
template <class T, std::size_t Size>
void FillValue(JsonValue json, std::array<T, Size>& list);
template <class A, class B>
void FillValue(JsonValue json, std::pair<A, B>& pair);

inline void FillValue(JsonValue json, bool& value) {
    value = json.AsBool();
}
inline void FillValue(JsonValue json, std::string& value) {
    value = json.AsText();
}
template <std::floating_point T>
void FillValue(JsonValue json, T& value) {
    const double number = json.AsNumber();
    if (!(std::abs(number) <= std::numeric_limits<T>::max())) detail::ThrowTooLarge();
    value = static_cast<T>(number);
}
template <std::integral T>
void FillValue(JsonValue json, T& value) {
    const auto read = [&] {
        if constexpr (std::is_signed_v<T>) {
            return json.AsInteger();
        } else {
            return json.AsUnsigned();
        }
    }();
    if (!std::in_range<T>(read)) detail::ThrowTooLarge();
    value = static_cast<T>(read);
}
template <NamedEnum T>
void FillValue(JsonValue json, T& value) {
    std::int64_t number = 0;
    if (!json.IsText()) {
        number = json.AsInteger();
    } else if (!detail::ParseEnum(EnumMembers<T>(), json.AsText(), number)) {
        detail::ThrowUnknownName(json.AsText());
    }
    value = static_cast<T>(number);
}
inline void FillValue(JsonValue json, std::vector<std::uint8_t>& bytes) {
    const auto decoded = base::FromBase64(json.AsText());
    if (!decoded) throw JsonError("expected base64");
    bytes.assign(decoded->begin(), decoded->end());
}

// null empties a value, whatever its kind.
template <class T>
void FillOrReset(JsonValue json, T& value) {
    if (json.IsNull()) {
        value = T();
    } else {
        FillValue(json, value);
    }
}

namespace detail {

// A fault in the value is told with its place: a member's name or an item's number.
template <class Place, class T>
void FillWithin(const Place& place, JsonValue json, T& value) {
    try {
        FillOrReset(json, value);
    } catch (const JsonError& error) {
        throw error.Within(place);
    }
}

}  // namespace detail

template <Record T>
void FillValue(JsonValue json, T& record) {
    using Fields = decltype(std::declval<T&>().Fields());
    constexpr std::size_t count = std::tuple_size_v<Fields>;
    static const FieldNames names(T::FieldNames());
    static constexpr auto fill = []<std::size_t... Index>(std::index_sequence<Index...>) {
        return std::array<void (*)(std::string_view, JsonValue, T&), count>{
            [](std::string_view name, JsonValue value, T& filled) {
                detail::FillWithin(name, value, std::get<Index>(filled.Fields()));
            }...};
    }
    (std::make_index_sequence<count>());

    std::size_t next = 0;
    json.ForEachMember([&](std::string_view name, JsonValue value) {
        const std::size_t field = names.Find(name, next);
        if (field == count) return;
        next = field + 1;
        fill[field](names[field], value, record);
    });
}

template <class T>
void FillValue(JsonValue json, std::vector<T>& list) {
    list.clear();
    list.reserve(json.Count());
    json.ForEachItem([&](JsonValue item) {
        T value{};
        detail::FillWithin(list.size(), item, value);
        list.push_back(std::move(value));
    });
}

template <class T, std::size_t Size>
void FillValue(JsonValue json, std::array<T, Size>& list) {
    if (json.Count() != Size) throw JsonError("expected a list of " + std::to_string(Size));
    std::size_t index = 0;
    json.ForEachItem([&](JsonValue item) {
        detail::FillWithin(index, item, list[index]);
        ++index;
    });
}

template <detail::Map T>
void FillValue(JsonValue json, T& map) {
    using Key = std::remove_const_t<typename T::value_type::first_type>;
    using Value = typename T::value_type::second_type;
    json.ForEachMember([&](std::string_view name, JsonValue item) {
        Key key{};
        if constexpr (std::is_constructible_v<Key, std::string_view>) {
            key = Key(name);
        } else {
            std::int64_t number = 0;
            std::span<const EnumMember> members;
            if constexpr (NamedEnum<Key>) members = EnumMembers<Key>();
            if (!detail::ParseEnum(members, name, number)) detail::ThrowUnknownName(name);
            key = static_cast<Key>(number);
        }
        Value value{};
        detail::FillWithin(name, item, value);
        map[key] = std::move(value);
    });
}

template <class A, class B>
void FillValue(JsonValue json, std::pair<A, B>& pair) {
    json.ForEachMember([&](std::string_view name, JsonValue item) {
        if (SameLetters(name, "Item1")) detail::FillWithin(name, item, pair.first);
        if (SameLetters(name, "Item2")) detail::FillWithin(name, item, pair.second);
    });
}

template <class T>
void FillValue(JsonValue json, std::optional<T>& value) {
    FillValue(json, value ? *value : value.emplace());
}

// Throws JsonError for text that is no JSON or doesn't fit; what came before the fault is filled then.
template <class T>
void FillFromJson(T& value, std::string_view text) {
    ParseJson(text, [&value](JsonValue json) { FillValue(json, value); });
}

}  // namespace base
