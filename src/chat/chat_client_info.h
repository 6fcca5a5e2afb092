#pragma once

#include <cstdint>
#include <string>

namespace chat {

// Where the chat service is.
struct ChatClientInfo {
    std::string GameId;  // the first part of every topic and user id
    std::string AuthEndpoint;
    std::string HistoryEndpoint;
    std::string BrokerEndpoint;
    std::int32_t BrokerPort = 0;
    std::string CertificateFile = {};  // the service's own, if no authority vouches for it
};

struct RetrySettings {
    std::int32_t maxRetries = 3;  // failures in a row that are tolerated, of the connection and of a history request
    bool retryAlways = true;      // the connection never gives up
    std::int32_t retryDelayMilliseconds = 3000;
    std::int32_t requestTimeout = 6;  // seconds, for the history
};

struct UserCredentials {
    std::string gameId;
    std::string username;
    std::string password;
    std::string invitation = {};  // lets the user register where not everybody may

    // The user as the service knows them.
    std::string GetPlayerId() const { return gameId + ":" + username; }
    const std::string& GetPlayerPass() const { return password; }
};

// What the topics of a game's rooms begin with.
inline std::string RoomTopicPrefix(const std::string& gameId) {
    return "chat/" + gameId + "/room/";
}

}  // namespace chat
