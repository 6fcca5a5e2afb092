#pragma once

#include <cstdint>
#include <vector>

#include "engine/text/text_shaper.h"

namespace engine {

// A line's characters, with its width without the spaces at its end and its largest font size.
struct TextLine {
    std::uint32_t first, end;
    float width, size;
};

// Fills lines one after the other.
class LineBreaker {
public:
    // Line height is in parts of the font size. The lines go to a list of the caller's, whose room serves again.
    LineBreaker(const ShapedText& text, float lineHeight, std::vector<TextLine>& lines)
        : text_(text), lineHeight_(lineHeight), lines_(lines) {}

    // A limit of 0 or less breaks only where the text says so.
    void Break(float fontSize, float limit);

    std::vector<TextLine>& Lines() { return lines_; }
    float Width() const { return width_; }
    float Height() const { return height_; }
    float HeightOf(const TextLine& line) const { return line.size * lineHeight_; }
    // A word was too long for a line of its own.
    bool HasBrokenWord() const { return brokenWord_; }

private:
    void Add(std::uint32_t first, std::uint32_t end, float fontSize);

    const ShapedText& text_;
    float lineHeight_;
    std::vector<TextLine>& lines_;
    float width_ = 0, height_ = 0;
    bool brokenWord_ = false;
};

// The size of a run's letters in a label of the given size.
float SizeOf(const TextRun& run, float labelSize);
bool IsSpace(char32_t character);

}  // namespace engine
