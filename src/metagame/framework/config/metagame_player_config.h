#pragma once

#include "base/record.h"

namespace metagame {

// The server keeps rules of its own under this name; the client needs none of them.
struct MetagamePlayerConfig {
    FIELDS()
};

}  // namespace metagame
