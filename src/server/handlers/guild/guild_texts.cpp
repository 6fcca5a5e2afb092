#include "server/handlers/guild/guild_texts.h"

#include <utility>

#include "engine/core/utf8.h"
#include "foundation/util/text_case.h"
#include "server/route_context.h"

namespace server {

void CheckGuildText(const std::string& text, std::int32_t mostCharacters, const std::string& refusalKey) {
    Check(!foundation::IsBlank(text) && std::cmp_less_equal(engine::CharacterCount(text), mostCharacters), refusalKey);
}

void CheckGuildName(const std::string& name) {
    constexpr std::size_t shortest = 3;
    constexpr std::int32_t longest = 12;
    const char* refusal = "error_guild_name_invalid";
    Check(engine::CharacterCount(name) >= shortest, refusal);
    CheckGuildText(name, longest, refusal);
}

}  // namespace server
