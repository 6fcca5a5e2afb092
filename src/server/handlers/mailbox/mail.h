#pragma once

#include <google/protobuf/repeated_ptr_field.h>

#include <cstdint>
#include <string>

namespace metagame {
enum class MailboxMessageType : std::int32_t;
struct MailboxEntry;
}  // namespace metagame

namespace protos {
class DataMailbox;
}

namespace server {

class RouteContext;

// All mail of a player, the oldest first. It is kept beside their state, which nearly every request writes anew.
google::protobuf::RepeatedPtrField<protos::DataMailbox>& GetMailbox(RouteContext& context, const std::string& playerId);

// Mail that begins now and is kept for 30 days.
metagame::MailboxEntry WriteMail(const RouteContext& context, metagame::MailboxMessageType type);
// Puts mail into a player's box. It gets an id of its own; the rest stays as written. Excess currency joins what waits
// of it already.
void AddMail(RouteContext& context, const std::string& playerId, const metagame::MailboxEntry& entry);
// The same for mail that comes unexpected: the player's game is told of it.
void SendMail(RouteContext& context, const std::string& playerId, const metagame::MailboxEntry& entry);
// Rewards wait however many there are. So what a player can do again and again is refused, with a text that tells why,
// before it would bring more of them than a box holds in good order.
void CheckRoomForRewards(RouteContext& context, std::int64_t letters);

}  // namespace server
