#pragma once

#include <map>
#include <string>

namespace session {

// Why a request failed: the server's code, message and further data, or the transport's. A value, never thrown.
struct MetagameError {
    std::string Code;
    std::string Msg;
    std::map<std::string, std::string> Metadata;

    bool operator==(const MetagameError&) const = default;
    std::string ToString() const { return Code + ": " + Msg; }
};

}  // namespace session
