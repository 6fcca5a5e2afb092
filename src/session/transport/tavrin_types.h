#pragma once

#include <map>
#include <string>

namespace session {

// Where a transport client stands.
enum class TavrinClientState { Inited, Connecting, Connected, Disconnecting, Unknown };

// What a transport client reports to its listener.
enum class TavrinNetWorkState { Closed, Connecting, FailToConnect, Connected, Disconnected, Timeout, Error, Kicked };

const char* NameOf(TavrinNetWorkState state);

// What happens to a connection, as the transport itself numbers it.
enum class NetworkEvent {
    Connected = 1,
    Unreachable = 2,
    Refused = 3,
    Disconnected = 4,  // because this side wanted it
    Kicked = 5,
    Lost = 6,
    Broken = 7,  // the server said something that makes no sense; a loss follows
};

// Why a connection failed or ended; both empty when there is nothing to tell.
struct NetworkError {
    std::string Error;
    std::string Description;
};

// The error of a kick because the player has logged in from somewhere else since. Other kicks give no reason.
inline constexpr const char* PlayedElsewhere = "played-elsewhere";

// Why a request failed: the server's own words, or the transport's.
struct TavrinError {
    std::string Code;
    std::string Msg;
    std::map<std::string, std::string> Metadata;
};

}  // namespace session
