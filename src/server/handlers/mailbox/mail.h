#pragma once

#include <string>

namespace metagame {
struct MailboxEntry;
}

namespace server {

class RouteContext;

// Puts mail into a player's box. It gets an id of its own; the rest stays as written.
void AddMail(RouteContext& context, const std::string& playerId, const metagame::MailboxEntry& entry);
// The same for mail that comes unexpected: the player's game is told of it.
void SendMail(RouteContext& context, const std::string& playerId, const metagame::MailboxEntry& entry);

}  // namespace server
