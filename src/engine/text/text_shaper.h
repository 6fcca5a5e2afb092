#pragma once

#include <cstdint>
#include <vector>

#include "engine/text/markup.h"
#include "engine/text/text_style.h"

namespace engine {

// A text whose characters have become glyphs, before it is broken into lines. Lengths are in parts of the font size of
// their run.
struct ShapedText {
    struct Glyph {
        std::uint32_t index;
        std::uint32_t character;  // the first of those that it shows
        float advance, x, y;
    };
    // Characters that are shown by one font in one direction.
    struct Item {
        std::uint32_t first, end;            // characters
        std::uint32_t firstGlyph, endGlyph;  // from left to right
        std::uint32_t face;
        std::uint8_t level;  // odd: right to left
        bool slanted;
        bool sprite;
    };
    enum class Break : std::uint8_t { No, Allowed, Always };

    MarkedText text;
    std::vector<Glyph> glyphs;
    std::vector<Item> items;
    // For each character. What belongs to a cluster but does not begin it has no advance of its own.
    std::vector<float> advance;
    std::vector<std::uint8_t> begins;
    std::vector<Break> breakAfter;
};

// The height of a sprite among letters and how far it hangs below the line.
inline constexpr float SpriteHeight = 1.2f, SpriteDrop = 0.26f;

void ShapeText(const TextStyle& style, const Font& font, ShapedText& text);

}  // namespace engine
