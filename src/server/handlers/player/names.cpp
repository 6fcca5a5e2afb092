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

// Some scripts need these between their letters.
bool HasNoWidth(char32_t c) {
    return c == 0xad || (c >= 0x200b && c <= 0x200f) || (c >= 0x2060 && c <= 0x2064) || c == 0xfeff;
}

}  // namespace

void CheckName(const std::string& name, const std::string& refusalKey) {
    std::u32string characters = engine::ToCharacters(name);
    Check(characters.size() >= 3 && characters.size() <= 12, refusalKey);
    Check(std::ranges::none_of(characters, IsControlCharacter), refusalKey);
    std::erase_if(characters, HasNoWidth);
    Check(!foundation::IsBlank(engine::FromCharacters(characters)), refusalKey);
}

}  // namespace server
