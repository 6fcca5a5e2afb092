/*
 * Keeps ready-made texts for the numbers 0 to 99, so that repeated calls build no strings, and
 * measures rectangles with their world scale.
 */
#include "foundation/ui/ui_utils.h"

#include <algorithm>
#include <cmath>

#include "foundation/util/composite_format.h"

namespace foundation {
namespace {

constexpr int kCount = 100;

std::array<std::string, kCount> MakeTexts(std::string_view format) {
    std::array<std::string, kCount> texts;
    for (int i = 0; i < kCount; ++i) texts[static_cast<std::size_t>(i)] = FormatText(format, i);
    return texts;
}

// Numbers beyond the table show its nearest end.
std::size_t Place(int number) {
    return static_cast<std::size_t>(std::clamp(number, 0, kCount - 1));
}

}  // namespace

// The table is filled at the first call and stays until the program ends, so the reference remains
// valid. 150 gives "99", -3 gives "0".
const std::string& UIUtils::Digits(int number) {
    static const auto texts = MakeTexts("{0}");
    return texts[Place(number)];
}

const std::string& UIUtils::DoubleDigits(int number) {
    static const auto texts = MakeTexts("{0:D2}");
    return texts[Place(number)];
}

engine::Vec2 UIUtils::GetSize(const engine::RectTransform& rect) {
    const engine::Vec3 scale = rect.Owner().WorldScale();
    return rect.Size() * scale.Xy();
}

}  // namespace foundation
