#pragma once

#include <array>
#include <cstdint>
#include <string>

namespace engine {

// 36 characters, lower case with hyphens.
std::string RandomGuid();

// The text of 16 stored bytes, whose first three groups are little-endian numbers.
std::string GuidText(const std::array<uint8_t, 16>& bytes);

}  // namespace engine
