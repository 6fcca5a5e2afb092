/*
 * Holds the switch that turns the whole chat on.
 */
#pragma once

#include "base/record.h"

namespace metagame {

struct MetagameChatConfig {
    // While this is false, AuthenticateChat() disconnects instead of asking the server.
    bool Enabled = false;
    FIELDS(Enabled)
};

}  // namespace metagame
