/*
 * Splits shaped text into lines for one font size and width. Break walks over the characters,
 * remembers the last place where a line may end, and passes each finished range to Add, which
 * measures it and adds to the totals. Advances are stored in parts of the font size, so the same
 * text can be broken again at another size.
 */
#include "engine/text/line_breaker.h"

#include <algorithm>

namespace engine {

float SizeOf(const TextRun& run, float labelSize) {
    // Above 0 is a size of its own, below 0 a share of the label's: -0.5 in a label of 40 gives
    // 20. 0 means the label's size.
    if (run.size > 0) return run.size;
    return run.size < 0 ? -run.size * labelSize : labelSize;
}

bool IsSpace(char32_t c) {
    return c == ' ' || c == '\n' || c == '\t' || c == 0x3000 || (c >= 0x2000 && c <= 0x200B && c != 0x2007);
}

void LineBreaker::Break(float fontSize, float limit) {
    lines_.clear();
    width_ = height_ = 0;
    brokenWord_ = false;
    const auto& characters = text_.text.characters;
    const auto count = static_cast<std::uint32_t>(characters.size());
    std::uint32_t first = 0, allowed = 0;  // where the line begins and where it may end
    float x = 0;
    for (std::uint32_t i = 0; i < count; ++i) {
        const float advance = text_.advance[i] * SizeOf(text_.text.runs[characters[i].run], fontSize);
        // The small allowance lets a text fit a limit equal to its own width in spite of rounding.
        const bool full = limit > 0 && x + advance > limit + 0.01f;
        // Spaces may hang over the edge, so they start no new line here. Asking for i > first
        // gives each such line at least one character, without which a narrow limit would loop
        // forever.
        if (full && i > first && text_.begins[i] && !IsSpace(characters[i].code)) {
            // No place to break since the line began: the word itself is cut at i.
            brokenWord_ |= allowed <= first;
            const std::uint32_t end = allowed > first ? allowed : i;
            Add(first, end, fontSize);
            first = allowed = end;
            x = 0;
            // What follows the break is measured again for the new line: if character 9 is too
            // much and 6 was allowed, the loop goes on at 6 after its ++i.
            i = end - 1;
            continue;
        }
        x += advance;
        if (text_.breakAfter[i] == ShapedText::Break::Allowed) allowed = i + 1;
        if (text_.breakAfter[i] == ShapedText::Break::Always) {
            Add(first, i + 1, fontSize);
            first = allowed = i + 1;
            x = 0;
        }
    }
    // The rest, which is an empty line for an empty text or after a forced break at the very end.
    Add(first, count, fontSize);
}

void LineBreaker::Add(std::uint32_t first, std::uint32_t end, float fontSize) {
    const auto& characters = text_.text.characters;
    std::uint32_t seen = end;
    while (seen > first && IsSpace(characters[seen - 1].code)) --seen;
    TextLine line{first, end, 0, 0};
    for (std::uint32_t i = first; i < seen; ++i) {
        const float size = SizeOf(text_.text.runs[characters[i].run], fontSize);
        line.width += text_.advance[i] * size;
        line.size = std::max(line.size, size);
    }
    // A line with nothing but spaces still needs a height.
    if (line.size == 0) line.size = fontSize;
    width_ = std::max(width_, line.width);
    height_ += HeightOf(line);
    lines_.push_back(line);
}

}  // namespace engine
