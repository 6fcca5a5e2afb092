#pragma once

namespace foundation {

// Of any script.
bool IsLetterOrDigit(char32_t character);
// Spaces that part words; no tabs or line ends.
bool IsSpaceSeparator(char32_t character);

}  // namespace foundation
