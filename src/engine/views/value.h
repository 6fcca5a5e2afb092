#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "base/named_enum.h"
#include "engine/core/geometry.h"
#include "engine/render/material.h"
#include "engine/render/sprite.h"

namespace engine {

// A text as errors about view files cite it.
inline std::string Quoted(std::string_view text) {
    return "'" + std::string(text) + "'";
}

class Font;
using FontRef = std::shared_ptr<const Font>;
struct Padding;
struct TextKey;
struct TextStyle;

// A value in a view file cannot be what its attribute needs. The message says what was expected.
class ValueError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// How the attributes of view files are written. A type of one's own gets an overload beside its definition.
void Parse(std::string_view text, bool& value);          // true, false
void Parse(std::string_view text, std::int32_t& value);  // -12
void Parse(std::string_view text, std::uint32_t& value);
void Parse(std::string_view text, std::int64_t& value);
void Parse(std::string_view text, float& value);  // 0.5, or the name of a size in the theme
void Parse(std::string_view text, double& value);
void Parse(std::string_view text, std::string& value);
void Parse(std::string_view text, std::string_view& value);
void Parse(std::string_view text, TextKey& value);
void Parse(std::string_view text, Vec2& value);  // "3 4", or "3" for both
void Parse(std::string_view text, Vec3& value);
void Parse(std::string_view text, Vec4& value);
void Parse(std::string_view text, Color& value);      // gold, gold/0.5 (half transparent), #RRGGBB, #RRGGBBAA
void Parse(std::string_view text, SpriteRef& value);  // the sprite's key
void Parse(std::string_view text, Rect& value);
void Parse(std::string_view text, Padding& value);    // "10", "sides ends" or "left top right bottom"
void Parse(std::string_view text, TextStyle& value);  // the name of a style in the theme
void Parse(std::string_view text, FontRef& value);
void Parse(std::string_view text, MaterialRef& value);  // the material's name

// Splits at the separator and drops blanks around the pieces.
std::vector<std::string_view> SplitValues(std::string_view text, char separator = ',');

// Enumerations are written by name: top-left.
template <class E>
requires std::is_enum_v<E>
void Parse(std::string_view text, E& value) {
    if (const auto found = base::EnumFromName<E>(text)) {
        value = *found;
        return;
    }
    std::string names;
    for (const auto& [name, number] : base::EnumMembers<E>()) {
        names.append(names.empty() ? "" : ", ").append(name);
    }
    throw ValueError("'" + std::string(text) + "' is none of " + names);
}

template <class T>
T ParseValue(std::string_view text);

template <class T>
void Parse(std::string_view text, std::optional<T>& value) {
    value = ParseValue<T>(text);
}
// "3, 4, 5"
template <class T>
void Parse(std::string_view text, std::vector<T>& value) {
    for (const std::string_view piece : SplitValues(text)) value.push_back(ParseValue<T>(piece));
}
// "common: grey, rare: blue"
template <class K, class V>
void Parse(std::string_view text, std::map<K, V>& value) {
    for (const std::string_view piece : SplitValues(text)) {
        const std::size_t colon = piece.find(':');
        if (colon == std::string_view::npos) throw ValueError("'" + std::string(piece) + "' is no 'key: value'");
        value.insert_or_assign(ParseValue<K>(SplitValues(piece.substr(0, colon)).front()),
                               ParseValue<V>(SplitValues(piece.substr(colon + 1)).front()));
    }
}

template <class T>
T ParseValue(std::string_view text) {
    T value{};
    Parse(text, value);
    return value;
}

}  // namespace engine
