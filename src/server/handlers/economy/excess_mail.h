#pragma once

namespace metagame {
struct Reward;
}

namespace server {

class RouteContext;

// What a player has no room for waits in their mailbox until they claim it.
void MailExcess(RouteContext& context, const metagame::Reward& excess);

}  // namespace server
