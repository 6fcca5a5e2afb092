#pragma once

#include <string>

namespace server {

class GameServer;

// Does what a typed line says, such as "delay * 500", and returns what there is to say about it.
std::string Obey(GameServer& server, const std::string& line);

}  // namespace server
