#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/render/sprite.h"

namespace engine {

// How a stretch of text differs from the rest of its label.
struct TextRun {
    float size = 0;  // 0: the label's; negative: so many times the label's; positive: in canvas units
    Color32 color{};
    bool ownColor = false;
    std::uint8_t alpha = 255;
    bool bold = false, italic = false, underlined = false;
    std::int16_t link = -1;
    SpriteRef sprite;  // instead of a character

    bool operator==(const TextRun&) const = default;
};

// A text without its tags.
struct MarkedText {
    struct Character {
        char32_t code;
        std::uint32_t offset;  // in the source text
        std::uint16_t run;
    };
    std::vector<Character> characters;
    std::vector<TextRun> runs;
    std::vector<std::string> links;
    bool cut = false;  // the source was too long to be shown whole
};

// Reads the tags that text_layout.h lists. A literal text is taken as it is.
void ReadMarkup(std::string_view text, bool literal, MarkedText& out);

// The code that stands for a sprite among characters.
inline constexpr char32_t SpriteCharacter = 0xFFFC;

}  // namespace engine
