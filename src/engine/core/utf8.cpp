/*
 * Reads and writes UTF-8 one character at a time. Reading rests on Decode, which judges the bytes
 * at the front of a text; NextCharacter takes them off, and the functions that read a whole text
 * loop until it is empty. Bad input yields U+FFFD and uses up at least one byte, so those loops
 * end.
 */
#include "engine/core/utf8.h"

namespace engine {
namespace {

constexpr char32_t Replacement = 0xFFFD;

struct Character {
    char32_t value;
    std::size_t length;
    bool valid;
};

// The text must not be empty. E2 82 AC, for example: the first byte leaves 2, then 2 << 6 | 2 is
// 0x82, and 0x82 << 6 | 0x2C is 0x20AC.
Character Decode(std::string_view text) {
    const auto byte = [&](std::size_t i) { return static_cast<unsigned char>(text[i]); };
    const unsigned char first = byte(0);
    if (first < 0x80) return {first, 1, true};
    // C0 and C1 could only start overlong forms, and F5 upwards only values past U+10FFFF, so none
    // of them starts a character.
    const std::size_t length = first >= 0xF0 && first < 0xF5   ? 4
                               : first >= 0xE0 && first < 0xF0 ? 3
                               : first >= 0xC2 && first < 0xE0 ? 2
                                                               : 0;
    if (length == 0) return {Replacement, 1, false};
    char32_t value = first & (0xFFu >> (length + 1));
    for (std::size_t i = 1; i < length; ++i) {
        // Stops before the byte that doesn't fit, so that it is read anew: E2 82 41 gives U+FFFD,
        // then 'A'.
        if (i >= text.size() || (byte(i) & 0xC0) != 0x80) return {Replacement, i, false};
        value = value << 6 | (byte(i) & 0x3Fu);
    }
    const bool overlong = (length == 3 && value < 0x800) || (length == 4 && value < 0x10000);
    const bool surrogate = value >= 0xD800 && value < 0xE000;
    if (overlong || surrogate || value > 0x10FFFF) return {Replacement, length, false};
    return {value, length, true};
}

}  // namespace

char32_t NextCharacter(std::string_view& text) {
    const Character next = Decode(text);
    text.remove_prefix(next.length);
    return next.value;
}

void AppendCharacter(std::string& text, char32_t character) {
    const auto add = [&](char32_t byte) { text.push_back(static_cast<char>(byte)); };
    if (character < 0x80) {
        add(character);
    } else if (character < 0x800) {
        add(0xC0 | character >> 6);
        add(0x80 | (character & 0x3F));
    } else if (character < 0x10000) {
        add(0xE0 | character >> 12);
        add(0x80 | (character >> 6 & 0x3F));
        add(0x80 | (character & 0x3F));
    } else {
        add(0xF0 | character >> 18);
        add(0x80 | (character >> 12 & 0x3F));
        add(0x80 | (character >> 6 & 0x3F));
        add(0x80 | (character & 0x3F));
    }
}

bool IsUtf8(std::string_view text) {
    while (!text.empty()) {
        // Asks Decode, because a U+FFFD that really stands in the text is valid but looks the same
        // from NextCharacter.
        const Character next = Decode(text);
        if (!next.valid) return false;
        text.remove_prefix(next.length);
    }
    return true;
}

std::string ToValidUtf8(std::string_view text) {
    std::string valid;
    valid.reserve(text.size());
    while (!text.empty()) AppendCharacter(valid, NextCharacter(text));
    return valid;
}

std::u32string ToCharacters(std::string_view text) {
    std::u32string characters;
    characters.reserve(text.size());
    while (!text.empty()) characters.push_back(NextCharacter(text));
    return characters;
}

std::string FromCharacters(std::u32string_view characters) {
    std::string text;
    for (const char32_t character : characters) AppendCharacter(text, character);
    return text;
}

std::size_t CharacterCount(std::string_view text) {
    std::size_t count = 0;
    for (; !text.empty(); ++count) NextCharacter(text);
    return count;
}

// "é!" with a count of 1 leaves one byte of three in rest, so two are returned. The result points
// into the caller's text.
std::string_view FirstCharacters(std::string_view text, std::size_t count) {
    std::string_view rest = text;
    while (count-- > 0 && !rest.empty()) NextCharacter(rest);
    return text.substr(0, text.size() - rest.size());
}

}  // namespace engine
