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

// Texts that players wrote must not resize what stands around them or lead anywhere: the tags' opening brackets become
// full-width ones, which are shown as they are. Letter case doesn't matter, as it doesn't to labels.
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
