#pragma once

#include <cstdint>

namespace bot {

// A sensible player comes twice a day, spends no money, and plays until the battles are too hard. Prints a table with a
// row for each day.
void PlayDays(std::uint64_t seed, int days);

}  // namespace bot
