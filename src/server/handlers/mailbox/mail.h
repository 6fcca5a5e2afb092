#pragma once

#include <cstdint>
#include <string>

namespace metagame {
enum class MailboxMessageType : std::int32_t;
struct MailboxEntry;
}  // namespace metagame

namespace server {

class RouteContext;

// Mail that begins now and is kept for 30 days.
metagame::MailboxEntry WriteMail(const RouteContext& context, metagame::MailboxMessageType type);
// Puts mail into a player's box. It gets an id of its own; the rest stays as written.
void AddMail(RouteContext& context, const std::string& playerId, const metagame::MailboxEntry& entry);
// The same for mail that comes unexpected: the player's game is told of it.
void SendMail(RouteContext& context, const std::string& playerId, const metagame::MailboxEntry& entry);

}  // namespace server
