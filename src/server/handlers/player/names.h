#pragma once

#include <string>

namespace server {

// The name of a club or a guild has 3 to 12 characters, shows something, and holds none that would break or turn the
// line it stands in; else the text of the key tells the player.
void CheckName(const std::string& name, const std::string& refusalKey);

}  // namespace server
