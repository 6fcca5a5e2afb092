#pragma once

#include <string_view>

#include "protocol/authenticate_payload.pb.h"

namespace server {

// Empties the places of those whom the game locks in its list of heroes: who stands in another team of the mode already,
// a teammate's copy, and against other players guests. Returns whether there were any.
bool SendMisplacedAway(protos::AuthenticatePayload& state, std::string_view deckKey);

}  // namespace server
