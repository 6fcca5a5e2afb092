/*
 * Turns 16 bytes into hyphenated GUID text, and makes random GUIDs by fixing the version and
 * variant bits of 128 random ones.
 */
#include "engine/device/guid.h"

#include <bit>

#include "engine/device/hash.h"
#include "engine/device/random_bits.h"

namespace engine {

std::string GuidText(const std::array<uint8_t, 16>& bytes) {
    constexpr std::array<uint8_t, 16> Order = {3, 2, 1, 0, 5, 4, 7, 6, 8, 9, 10, 11, 12, 13, 14, 15};
    std::array<uint8_t, 16> ordered{};
    for (size_t i = 0; i < ordered.size(); ++i) ordered[i] = bytes[Order[i]];
    std::string text = ToHex(ordered);
    // Each position counts the hyphens inserted before it, so the order has to ascend.
    for (const size_t hyphen : {8, 13, 18, 23}) text.insert(hyphen, 1, '-');
    return text;
}

std::string RandomGuid() {
    auto bytes = std::bit_cast<std::array<uint8_t, 16>>(std::array{RandomBits(), RandomBits()});
    // Index 7 because GuidText writes that byte ahead of byte 6; 0xab becomes 0x4b.
    bytes[7] = static_cast<uint8_t>((bytes[7] & 0x0f) | 0x40);  // version 4: random
    bytes[8] = static_cast<uint8_t>((bytes[8] & 0x3f) | 0x80);
    return GuidText(bytes);
}

}  // namespace engine
