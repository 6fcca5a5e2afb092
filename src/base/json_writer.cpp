/*
 * Writes floats and texts for JsonWriter, the two kinds that need more than a plain append.
 */
#include "base/json_writer.h"

#include <cstdio>

namespace base {

void JsonWriter::Write(float value) {
    if (!std::isfinite(value)) {
        // JSON has no such numbers, so they go as text. A bare const char* would take the pointer
        // overload and come out as the character code of its first letter.
        Write(std::string_view(std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity"));
        return;
    }
    // Seven digits read best; nine always read back.
    char digits[32];
    char* end = digits;
    for (const int precision : {7, 9}) {
        end = std::to_chars(digits, digits + sizeof digits, value, std::chars_format::general, precision).ptr;
        float readBack = 0;
        std::from_chars(digits, end, readBack);
        // 16777216 becomes 1.677722e+07 with seven digits, which reads back as 16777220, so it
        // gets nine.
        if (readBack == value) break;
    }
    const std::string_view text(digits, end);
    text_ += text;
    // 5 becomes 5.0, but 1e+10 stays, since ".0" after an exponent would make it no number.
    if (text.find_first_of(".e") == std::string_view::npos) text_ += ".0";
}

void JsonWriter::Write(std::string_view value) {
    text_ += '"';
    for (const char letter : value) {
        switch (letter) {
            case '"':
                text_ += "\\\"";
                break;
            case '\\':
                text_ += "\\\\";
                break;
            case '\n':
                text_ += "\\n";
                break;
            case '\r':
                text_ += "\\r";
                break;
            case '\t':
                text_ += "\\t";
                break;
            default:
                // Without the cast, UTF-8 bytes above 0x7F would be negative where char is signed,
                // and would be escaped too.
                if (static_cast<unsigned char>(letter) < 0x20) {
                    char escaped[8];
                    std::snprintf(escaped, sizeof escaped, "\\u%04x", static_cast<unsigned>(letter));
                    text_ += escaped;
                } else {
                    text_ += letter;
                }
        }
    }
    text_ += '"';
}

}  // namespace base
