/*
 * Scales a weight to a percentage with two decimals, so 1 of 3 reads 33.33%.
 */
#include "ui/screens/summon/odds.h"

#include "foundation/util/composite_format.h"

namespace ui {

std::string ToOddsText(std::int64_t weight, std::int64_t sum) {
    return foundation::FormatText("{0:N2}%",
                                  sum > 0 ? static_cast<float>(weight) * 100 / static_cast<float>(sum) : 0.0f);
}

}  // namespace ui
