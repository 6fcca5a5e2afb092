#pragma once

#include <string>
#include <string_view>

namespace engine {
struct Color;
}

namespace foundation {

namespace TextUtils {
// "HeroLevel" gives "hero_level", "HPBar" gives "h_p_bar".
std::string FromCamelToSnakeCase(std::string_view value);
// The text between colour tags.
std::string ApplyColor(std::string_view text, const engine::Color& color);
// The first character; nothing of a blank text.
std::string FirstChar(std::string_view text);

// What a player wrote, as an argument of a text that may carry tags: looks the same, but nothing in it is read as a
// tag.
std::string PlayerText(std::string_view text);
// Lets a player's message keep its other tags, but not resize text or lead anywhere: the opening brackets of these tags
// become full-width ones, which are shown as they are.
std::string DisableRichTextSize(std::string_view text);
std::string DisableRichTextLink(std::string_view text);
}  // namespace TextUtils

namespace ColorUtils {
// "#FF7F00". Alpha is left out.
std::string ToRGBHex(const engine::Color& color);
// Multiplies hue, saturation and value. Channels may leave 0..1; alpha becomes 1.
engine::Color WithHSVMultipliers(const engine::Color& color, float h, float s, float v);
}  // namespace ColorUtils

}  // namespace foundation
