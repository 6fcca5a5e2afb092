#include "foundation/util/character_class.h"

#include <unicode/uchar.h>

namespace foundation {

bool IsLetterOrDigit(char32_t character) {
    return (U_GET_GC_MASK(static_cast<UChar32>(character)) & (U_GC_L_MASK | U_GC_ND_MASK)) != 0;
}

bool IsSpaceSeparator(char32_t character) {
    return (U_GET_GC_MASK(static_cast<UChar32>(character)) & U_GC_ZS_MASK) != 0;
}

}  // namespace foundation
