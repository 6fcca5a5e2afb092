#pragma once

#include <string_view>

#include "server/route_context.h"

namespace server {

// Inside a catch block: logs whatever was thrown while `doing` something, and returns what the client may be told of
// it. Its text is short and valid UTF-8, also where it quotes the request.
Refusal ExplainFailure(std::string_view doing);

}  // namespace server
