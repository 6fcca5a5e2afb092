/*
 * Checks names that players choose, by length, by forbidden characters and for something visible,
 * with the same refusal text for each failure.
 */
#include "server/handlers/player/names.h"

#include <algorithm>

#include "engine/core/utf8.h"
#include "foundation/util/text_case.h"
#include "server/route_context.h"

namespace server {

namespace {

bool IsControlCharacter(char32_t c) {
    // Those of ASCII and Latin-1; line breaks and changes of direction.
    return c < 0x20 || (c >= 0x7f && c <= 0x9f) || (c >= 0x2028 && c <= 0x202e) || (c >= 0x2066 && c <= 0x2069);
}

}  // namespace

void CheckName(const std::string& name, const std::string& refusalKey) {
    const std::u32string characters = engine::ToCharacters(name);
    // Counts characters and not bytes: twelve "é" take 24 bytes in UTF-8 and still fit.
    Check(characters.size() >= 3 && characters.size() <= 12, refusalKey);
    Check(std::ranges::none_of(characters, IsControlCharacter), refusalKey);
    // Three spaces pass both checks above and fail here.
    Check(!foundation::IsBlank(name), refusalKey);
}

}  // namespace server
