#pragma once

#include <functional>
#include <string_view>

#include "engine/core/log.h"

namespace engine {

// Takes every line of the log at once, on whichever thread writes it, one at a time: for a file, which is to hold them
// whatever happens next. It must not log itself. An empty one takes none.
using LogKeeper = std::function<void(LogLevel, std::string_view)>;
void SetLogKeeper(LogKeeper keeper);

}  // namespace engine
