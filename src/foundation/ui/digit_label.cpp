/*
 * Spreads a number's decimal digits over the labels, first character to first label.
 */
#include "foundation/ui/digit_label.h"

#include <algorithm>
#include <string>

namespace foundation {

void DigitLabel::SetValueAlignRight(int value, std::string_view empty) {
    std::string digits = std::to_string(value);
    // 120 becomes "021", so the ones come first; a minus sign ends up behind the highest digit.
    std::ranges::reverse(digits);
    Show(digits, empty);
}

void DigitLabel::SetValueAlignLeft(int value, std::string_view empty) {
    Show(std::to_string(value), empty);
}

void DigitLabel::Show(std::string_view digits, std::string_view empty) {
    for (std::size_t i = 0; i < SingleDigitLabels.size(); ++i) {
        // An unset label is skipped but still uses up its place, so the digits after it don't
        // shift.
        if (SingleDigitLabels[i]) SingleDigitLabels[i]->SetText(i < digits.size() ? digits.substr(i, 1) : empty);
    }
}

}  // namespace foundation
