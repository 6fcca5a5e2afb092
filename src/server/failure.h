#pragma once

#include <string_view>

#include "server/route_context.h"

namespace server {

// People can ask without end for what they can't have, so their refusals may also be counted only.
enum class Telling { AtOnce, Counted };

// Inside a catch block: logs whatever was thrown while `doing` something, and returns what the client may be told of
// it. Its text is short and valid UTF-8, also where it quotes the request.
Refusal ExplainFailure(std::string_view doing, Telling ofRefusals = Telling::AtOnce);
// Logs in one line how many were counted since the last time.
void TellOfCounted();

}  // namespace server
