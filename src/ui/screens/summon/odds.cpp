#include "ui/screens/summon/odds.h"

#include <fmt/format.h>

namespace ui {

std::string ToOddsText(std::int64_t weight, std::int64_t sum) {
    return fmt::format("{:.2f}%", sum > 0 ? static_cast<float>(weight) * 100 / static_cast<float>(sum) : 0.0f);
}

}  // namespace ui
