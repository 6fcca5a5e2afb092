#pragma once

namespace foundation {

// Of any script.
bool IsLetterOrDigit(char32_t character);
// Spaces that part words; no tabs or line ends.
bool IsSpaceSeparator(char32_t character);
// Not so for spaces, for accents and joiners, and for letters that only fill a place, as Korean has them.
bool CanBeSeenAlone(char32_t character);

}  // namespace foundation
