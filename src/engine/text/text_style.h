#pragma once

#include <cstdint>

#include "engine/core/geometry.h"
#include "engine/text/font.h"

namespace engine {

enum class TextAlign : std::uint8_t { Left, Center, Right };
enum class TextAnchor : std::uint8_t { Top, Middle, Bottom };
enum class TextOverflow : std::uint8_t {
    Show,      // runs over the edges of its box
    Ellipsis,  // ends with "…" where the box ends
};

// How a label looks. Lengths are in canvas units.
struct TextStyle {
    FontRef font;  // none: the theme's body font
    float size = 36;
    Color color{1, 1, 1, 1};
    bool bold = false;
    bool italic = false;

    TextAlign align = TextAlign::Left;
    TextAnchor anchor = TextAnchor::Top;
    TextOverflow overflow = TextOverflow::Show;
    bool wrap = true;
    float lineSpacing = 1;       // in parts of the font's own line height
    float characterSpacing = 0;  // in parts of the font size

    // The largest size from minSize to size with which the text fits its box.
    bool autoSize = false;
    float minSize = 18;

    // Shows the text letter by letter, without tags: for everything that a player wrote.
    bool literal = false;

    float outlineWidth = 0;  // up to a tenth of the size
    Color outlineColor{0, 0, 0, 1};
    Vec2 shadowOffset;  // (0, 0): no shadow
    Color shadowColor{0, 0, 0, 0.5f};
    float shadowSoftness = 0;  // 0 sharp to 1
};

}  // namespace engine
