/*
 * Checks the texts players write for a guild, refusing the request with a text key when one
 * doesn't fit.
 */
#include "server/handlers/guild/guild_texts.h"

#include <utility>

#include "engine/core/utf8.h"
#include "foundation/util/text_case.h"
#include "server/handlers/player/names.h"
#include "server/route_context.h"

namespace server {

void CheckGuildText(const std::string& text, std::int32_t mostCharacters, const std::string& refusalKey) {
    // A limit of 5 accepts five characters and refuses six.
    Check(!foundation::IsBlank(text) && std::cmp_less_equal(engine::CharacterCount(text), mostCharacters), refusalKey);
}

void CheckGuildName(const std::string& name) {
    CheckName(name, "error_guild_name_invalid");
}

}  // namespace server
