#pragma once

#include <cstdint>
#include <string>

namespace ui {

// A weight's share of the sum of all, as "4.00%". Where nothing has any weight, nothing has a chance.
std::string ToOddsText(std::int64_t weight, std::int64_t sum);

}  // namespace ui
