#pragma once

#include <string>

#include "session/transport/tavrin_types.h"

namespace protocol {
enum class Format;
}

namespace session {

// Reads what the server answers instead of an answer. Bytes that are no error give one that says so.
TavrinError ReadServerError(const std::string& body, protocol::Format format);

}  // namespace session
