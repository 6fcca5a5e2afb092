#include "foundation/util/text_utils.h"

#include <algorithm>
#include <cmath>

#include "engine/core/geometry.h"
#include "engine/core/utf8.h"
#include "foundation/util/composite_format.h"
#include "foundation/util/text_case.h"

namespace foundation {
namespace {

void ReplaceAll(std::string& text, std::string_view what, std::string_view with) {
    for (auto at = text.find(what); at != std::string::npos; at = text.find(what, at + with.size())) {
        text.replace(at, what.size(), with);
    }
}

std::string DisableTag(std::string text, const std::string& name) {
    ReplaceAll(text, "<" + name, "＜" + name);
    ReplaceAll(text, "</" + name, "＜/" + name);
    return text;
}

std::uint8_t ToByte(float channel) {
    return static_cast<std::uint8_t>(std::clamp(channel, 0.0f, 1.0f) * 255);
}

}  // namespace

std::string TextUtils::FromCamelToSnakeCase(std::string_view value) {
    std::string out;
    bool first = true;
    for (std::string_view rest = value; !rest.empty(); first = false) {
        const char32_t letter = engine::NextCharacter(rest);
        if (!first && IsUpper(letter)) out += '_';
        engine::AppendCharacter(out, letter);
    }
    return ToLower(out);
}

std::string TextUtils::ApplyColor(std::string_view text, const engine::Color& color) {
    return "<color=" + ColorUtils::ToRGBHex(color) + ">" + std::string(text) + "</color>";
}

std::string TextUtils::FirstChar(std::string_view text) {
    return IsBlank(text) ? std::string() : std::string(engine::FirstCharacters(text, 1));
}

std::string TextUtils::DisableRichTextSize(std::string_view text) {
    return DisableTag(std::string(text), "size");
}
std::string TextUtils::DisableRichTextLink(std::string_view text) {
    return DisableTag(std::string(text), "link");
}

std::string TextUtils::PlayerText(std::string_view text) {
    constexpr std::string_view joiner = "\u2060";  // takes no room, but no tag and no fill has one
    std::string out;
    for (const char c : text) {
        out += c;
        if (c == '<' || c == '{') out += joiner;
    }
    return out;
}

std::string ColorUtils::ToRGBHex(const engine::Color& color) {
    return FormatText("#{0:X2}{1:X2}{2:X2}", ToByte(color.r), ToByte(color.g), ToByte(color.b));
}

engine::Color ColorUtils::WithHSVMultipliers(const engine::Color& color, float h, float s, float v) {
    const float highest = std::max({color.r, color.g, color.b});
    const float range = highest - std::min({color.r, color.g, color.b});
    float hue = 0;
    if (range > 0) {
        if (highest == color.r) {
            hue = (color.g - color.b) / range;
        } else if (highest == color.g) {
            hue = 2 + (color.b - color.r) / range;
        } else {
            hue = 4 + (color.r - color.g) / range;
        }
        if (hue < 0) hue += 6;
    }
    hue = std::fmod(hue * h, 6.0f);
    const float saturation = highest > 0 ? range / highest * s : 0;
    const float value = highest * v;

    // Each channel is the value, less for the distance of its own hue.
    const auto channel = [&](float place) {
        const float distance = std::fmod(place + hue, 6.0f);
        return value * (1 - saturation * std::clamp(std::min(distance, 4 - distance), 0.0f, 1.0f));
    };
    return {channel(5), channel(3), channel(1), 1};
}

}  // namespace foundation
