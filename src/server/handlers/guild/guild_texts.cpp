#include "server/handlers/guild/guild_texts.h"

#include <algorithm>

#include "foundation/util/text_case.h"
#include "server/route_context.h"

namespace server {

void CheckGuildText(const std::string& text, std::int32_t mostCharacters, const std::string& refusalKey) {
    const auto beginsCharacter = [](char byte) { return (static_cast<unsigned char>(byte) & 0xC0) != 0x80; };
    Check(!foundation::IsBlank(text) && std::ranges::count_if(text, beginsCharacter) <= mostCharacters, refusalKey);
}

void CheckGuildName(const std::string& name) {
    constexpr std::int32_t longest = 30;
    CheckGuildText(name, longest, "error_guild_name_invalid");
}

}  // namespace server
