#pragma once

#include <cstdint>
#include <string>

namespace server {

// What players write for a guild has to say something, and not more than there is room for; else the text of the key
// tells them.
void CheckGuildText(const std::string& text, std::int32_t mostCharacters, const std::string& refusalKey);
void CheckGuildName(const std::string& name);

}  // namespace server
