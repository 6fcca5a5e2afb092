/*
 * Sorts characters by their Unicode general category, with the help of ICU.
 */
#include "foundation/util/character_class.h"

#include <unicode/uchar.h>

namespace foundation {

bool IsLetterOrDigit(char32_t character) {
    // Of the numbers only decimal digits count, not Roman numerals or superscripts.
    return (U_GET_GC_MASK(static_cast<UChar32>(character)) & (U_GC_L_MASK | U_GC_ND_MASK)) != 0;
}

bool IsSpaceSeparator(char32_t character) {
    return (U_GET_GC_MASK(static_cast<UChar32>(character)) & U_GC_ZS_MASK) != 0;
}

bool CanBeSeenAlone(char32_t character) {
    // Its category is that of a symbol, so the tests below would let this blank pattern pass.
    constexpr char32_t emptyBraille = 0x2800;
    constexpr auto unseen = U_GC_Z_MASK | U_GC_M_MASK | U_GC_CC_MASK | U_GC_CF_MASK;
    const auto c = static_cast<UChar32>(character);
    return (U_GET_GC_MASK(c) & unseen) == 0 && !u_hasBinaryProperty(c, UCHAR_DEFAULT_IGNORABLE_CODE_POINT) &&
           character != emptyBraille;
}

}  // namespace foundation
