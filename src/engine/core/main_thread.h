#pragma once

namespace engine {

// Game logic runs on one thread: the one that made the frame loop, or before there is one, the one that started.
bool IsMainThread();

// Makes the calling thread the main thread.
void ClaimMainThread();

}  // namespace engine
