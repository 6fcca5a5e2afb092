#pragma once

#include <string_view>

#include "engine/core/log.h"

namespace engine {

// Prints a line of the log. Callable from any thread.
void PrintToTerminal(LogLevel level, std::string_view text);

// Lines below this level aren't printed; whoever listens to the log still hears them.
void SetTerminalThreshold(LogLevel level);

}  // namespace engine
