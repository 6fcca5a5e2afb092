#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// Rooms and limits of the chat.
struct MetagameChatConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
