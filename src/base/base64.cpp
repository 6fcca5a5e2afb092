/*
 * Turns bytes into padded Base64 and back, three bytes to four digits, with both ways passing
 * through a group of 24 bits. The decoding table is computed from the encoding alphabet, so the
 * two can't disagree.
 */
#include "base/base64.h"

#include <array>
#include <cstdint>

namespace base {
namespace {

constexpr std::string_view Alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

constexpr std::array<int8_t, 256> MakeValues() {
    std::array<int8_t, 256> values{};
    // Bytes outside the alphabet keep -1, by which FromBase64 knows them.
    values.fill(-1);
    for (size_t i = 0; i < Alphabet.size(); ++i) values[static_cast<uint8_t>(Alphabet[i])] = static_cast<int8_t>(i);
    return values;
}
constexpr std::array<int8_t, 256> DigitValues = MakeValues();

}  // namespace

std::string ToBase64(std::string_view bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (size_t i = 0; i < bytes.size(); i += 3) {
        const size_t left = bytes.size() - i;
        const auto byte = [&](size_t k) { return k < left ? uint32_t{static_cast<uint8_t>(bytes[i + k])} : 0u; };
        // Missing bytes count as zero: "A" gives 0x410000, whose first two digits are both Q, and
        // the result is "QQ==".
        const uint32_t group = byte(0) << 16 | byte(1) << 8 | byte(2);
        text += Alphabet[group >> 18];
        text += Alphabet[group >> 12 & 63];
        text += left > 1 ? Alphabet[group >> 6 & 63] : '=';
        text += left > 2 ? Alphabet[group & 63] : '=';
    }
    return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
    std::string bytes;
    bytes.reserve(text.size() / 4 * 3);
    uint32_t group = 0;
    int digits = 0;
    int padding = 0;
    for (const char c : text) {
        if (c == ' ' || c == '\t' || c == '\r' || c == '\n') continue;
        if (c == '=') {
            // Padding may begin only after two or three digits of a group, and has at most two
            // signs.
            if (digits % 4 + padding < 2 || ++padding > 2) return std::nullopt;
            continue;
        }
        const int8_t value = DigitValues[static_cast<uint8_t>(c)];
        if (value < 0 || padding > 0) return std::nullopt;
        group = group << 6 | static_cast<uint32_t>(value);
        if (++digits % 4 == 0) {
            bytes += static_cast<char>(group >> 16);
            bytes += static_cast<char>(group >> 8);
            bytes += static_cast<char>(group);
            group = 0;
        }
    }
    // Refuses text without its padding, and also "QUI==", where three digits are followed by two
    // signs.
    if ((digits + padding) % 4 != 0) return std::nullopt;
    // Two digits hold 12 bits, the low four being filler; three hold 18, with two of filler.
    if (padding == 2) bytes += static_cast<char>(group >> 4);
    if (padding == 1) {
        bytes += static_cast<char>(group >> 10);
        bytes += static_cast<char>(group >> 2);
    }
    return bytes;
}

}  // namespace base
