/*
 * Turns attribute texts into typed values, with one Parse overload for each type. Vectors,
 * rectangles and paddings are split at blanks and read piece by piece through the float overload,
 * so sizes of the theme work inside them too. Colours, styles, fonts, sprites and materials are
 * looked up by name, so what they name has to be available before the text is parsed. Text that
 * does not fit ends in a ValueError that quotes it.
 */
#include "engine/views/value.h"

#include <charconv>

#include "base/parse_number.h"
#include "engine/assets/assets.h"
#include "engine/assets/theme.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/strings.h"

namespace engine {

namespace {

// The number has to take up the whole text: "12px" stops at the p and is refused, as are empty
// text, a leading blank or plus sign, and a number too large for T. After "12px" the value already
// holds 12 when the exception leaves.
template <class T>
void ParseNumber(std::string_view text, T& value, const char* what) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) throw ValueError(Quoted(text) + " is no " + what);
}

// Reads between `least` and N numbers.
template <std::size_t N>
std::size_t ParseNumbers(std::string_view text, float (&numbers)[N], std::size_t least) {
    std::size_t count = 0;
    for (const std::string_view piece : SplitValues(text, ' ')) {
        // Checked before the write, so that a surplus piece cannot land behind the array.
        if (count == N) throw ValueError(Quoted(text) + " has more than " + std::to_string(N) + " numbers");
        Parse(piece, numbers[count++]);
    }
    if (count < least) throw ValueError(Quoted(text) + " has less than " + std::to_string(least) + " numbers");
    return count;
}

}  // namespace

// Blank pieces are dropped, so "300  80" with two spaces still gives two pieces, and empty text
// gives none. The pieces are views into the text, which has to outlive them.
std::vector<std::string_view> SplitValues(std::string_view text, char separator) {
    std::vector<std::string_view> pieces;
    // Each round moves past the separator just found. For "a b" the ends are 1 and 3, and begin
    // goes 0, 2, 4, which is past the size of 3 and stops the loop.
    for (std::size_t begin = 0; begin <= text.size();) {
        const std::size_t end = std::min(text.find(separator, begin), text.size());
        const std::string_view piece = base::TrimBlanks(text.substr(begin, end - begin));
        if (!piece.empty()) pieces.push_back(piece);
        begin = end + 1;
    }
    return pieces;
}

// Only these exact spellings count; "True" and "1" are refused.
void Parse(std::string_view text, bool& value) {
    if (text != "true" && text != "false") throw ValueError(Quoted(text) + " is neither true nor false");
    value = text == "true";
}

void Parse(std::string_view text, std::int32_t& value) {
    ParseNumber(text, value, "whole number");
}
void Parse(std::string_view text, std::uint32_t& value) {
    ParseNumber(text, value, "whole number from 0");
}
void Parse(std::string_view text, std::int64_t& value) {
    ParseNumber(text, value, "whole number");
}

// The theme is asked first, so a size whose name looks like a number would win over the number.
// Empty text skips the theme and fails as a number.
void Parse(std::string_view text, float& value) {
    if (const float* size = text.empty() ? nullptr : Theme::Current().FindSize(text))
        value = *size;
    else
        ParseNumber(text, value, "number or size of the theme");
}
// Unlike float, this takes no sizes of the theme.
void Parse(std::string_view text, double& value) {
    ParseNumber(text, value, "number");
}

void Parse(std::string_view text, std::string& value) {
    value = text;
}

// Copies no characters: the value is good only while the text's own storage lives.
void Parse(std::string_view text, std::string_view& value) {
    value = text;
}
void Parse(std::string_view text, TextKey& value) {
    // A key can only be checked while there are strings to check it against; until then any key is
    // accepted. An empty key is accepted in either case.
    if (!text.empty() && HasStrings() && !FindString(text))
        throw ValueError("there is no text with the key " + Quoted(text));
    value.name = text;
}

// One number serves both axes: for "20" the index count - 1 is 0 again, for "20 5" it is 1.
void Parse(std::string_view text, Vec2& value) {
    float numbers[2];
    const std::size_t count = ParseNumbers(text, numbers, 1);
    value = {numbers[0], numbers[count - 1]};
}
void Parse(std::string_view text, Vec3& value) {
    // The zeros are needed for two numbers: "1 2" gives 1, 2, 0, while a single "2" gives 2 on all
    // three axes.
    float numbers[3]{};
    const std::size_t count = ParseNumbers(text, numbers, 1);
    value = count == 1 ? Vec3(numbers[0], numbers[0], numbers[0]) : Vec3(numbers[0], numbers[1], numbers[2]);
}
void Parse(std::string_view text, Vec4& value) {
    float numbers[4];
    ParseNumbers(text, numbers, 4);
    value = {numbers[0], numbers[1], numbers[2], numbers[3]};
}
void Parse(std::string_view text, Rect& value) {
    float numbers[4];
    ParseNumbers(text, numbers, 4);
    value = {numbers[0], numbers[1], numbers[2], numbers[3]};
}

void Parse(std::string_view text, Padding& value) {
    float numbers[4];
    // Fields are filled as left, top, right, bottom, so "10 20" puts 10 at the left and right and
    // 20 at the top and bottom. Three numbers pass ParseNumbers and are refused by the default
    // case; five already fail there.
    switch (ParseNumbers(text, numbers, 1)) {
        case 1:
            value = {numbers[0], numbers[0], numbers[0], numbers[0]};
            break;
        case 2:
            value = {numbers[0], numbers[1], numbers[0], numbers[1]};
            break;
        case 4:
            value = {numbers[0], numbers[1], numbers[2], numbers[3]};
            break;
        default:
            throw ValueError(Quoted(text) + " is neither 'all', 'sides ends' nor 'left top right bottom'");
    }
}

void Parse(std::string_view text, Color& value) {
    // Without a slash, find gives npos and substr takes the whole text as the colour.
    const std::size_t slash = text.find('/');
    if (!Theme::Current().ReadColor(text.substr(0, slash), value)) {
        throw ValueError(Quoted(text) + " is neither a colour of the theme nor #RRGGBB");
    }
    if (slash != std::string_view::npos) {
        float opacity = 1;
        Parse(text.substr(slash + 1), opacity);
        // Multiplies instead of replacing, so a colour that is already translucent stays so: an
        // alpha of 0.8 with "/0.5" becomes 0.4.
        value.a *= opacity;
    }
}

void Parse(std::string_view text, TextStyle& value) {
    const TextStyle* style = Theme::Current().FindTextStyle(text);
    if (!style) throw ValueError(Quoted(text) + " is no text style of the theme");
    // Hands out a copy, so changing the value leaves the theme's style as it is.
    value = *style;
}

void Parse(std::string_view text, FontRef& value) {
    // Assigned before the check, so an unknown name leaves the value empty when it throws. Empty
    // text gets no exception here, unlike with sprites and materials.
    value = Theme::Current().FindFont(text);
    if (!value) throw ValueError(Quoted(text) + " is no font of the theme");
}

void Parse(std::string_view text, SpriteRef& value) {
    // Empty text is no error and leaves the value as it was; it does not clear it.
    if (text.empty()) return;
    if (!Assets::Current().Has(text)) throw ValueError("there is no sprite " + Quoted(text));
    value = Assets::Current().GetSprite(text);
}

void Parse(std::string_view text, MaterialRef& value) {
    if (text.empty()) return;
    // An unknown name has already replaced the old value by the time the exception is thrown.
    value = Material::Named(text);
    if (!value) throw ValueError("there is no material " + Quoted(text));
}

}  // namespace engine
