#pragma once

#include <memory>

#include "engine/core/event.h"

namespace engine {

// Where frames are driven by hand, a minute passes in a few milliseconds: long before any server could answer. So such
// frames wait for what is in flight, and an answer always comes in the frame after its question.

// Something is under way on another thread, for as long as anybody holds this. Let go of it once its result is handed
// over. For any thread.
using Flight = std::shared_ptr<void>;
Flight BeginFlight();

// Something was done that may bring news over an open connection: a request was sent, a server was told to push.
void ExpectNews();
// Raised on the main thread when news is waited for. Whoever has a connection begins a flight that ends when all that
// the other side has to say so far has arrived.
Event<>& NewsAwaited();

// False when something is still in flight after this time.
bool WaitForFlights(double seconds);

}  // namespace engine
