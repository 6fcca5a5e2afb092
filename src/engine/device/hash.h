/*
 * Declares fixed-size SHA-1 and MD5 digests of a run of bytes, and hexadecimal text for bytes such
 * as these.
 */
#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

namespace engine {

using Sha1Digest = std::array<uint8_t, 20>;
using Md5Digest = std::array<uint8_t, 16>;

Sha1Digest Sha1(std::string_view bytes);
Md5Digest Md5(std::string_view bytes);

// Lower-case hexadecimal digits.
std::string ToHex(std::span<const uint8_t> bytes);

}  // namespace engine
