#pragma once

#include "base/record.h"

namespace metagame {

// Rooms and limits of the chat.
struct MetagameChatConfig {
    FIELDS()
};

}  // namespace metagame
