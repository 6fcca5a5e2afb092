#pragma once

#include <cstdint>

namespace ui {

// Plays an audio event of the interface. Silent for 0, and where the game has no sound (tools, tests).
void PlaySound(std::uint32_t eventId);

}  // namespace ui
