#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>

#include "server/chat/broker.h"
#include "server/recent_count.h"
#include "server/web_server.h"

namespace protos {
class DataChatService;
}

namespace server {

// The chat as this server runs it: the broker, and the pages for authentication, registration and history. Both speak
// TLS on free ports of the server's address, with a certificate that is made at each start and handed to the players
// who are logged in. Made and destroyed outside of the server's thread, and used on it.
class ChatService {
public:
    // What it needs of the game server.
    struct Server {
        std::function<void(const std::function<void(RouteContext&)>&)> Act;          // from another thread
        std::function<WebAnswer(const ServePage::Page&, const WebRequest&)> Answer;  // likewise
        // The server's own address, on the way that somebody who is online has come.
        std::function<std::string(const std::string& playerId)> AddressFor;
    };

    // Throws when it can't start.
    ChatService(const std::string& folder, const std::string& address, Server server);

    // Tells the player who asks where the chat is, and with which secret they can register there, once and soon. Starts
    // a broker that has ended anew, and throws when it can't.
    protos::DataChatService Invite(RouteContext& context);
    // Counts what a user says, and whatever the server says for them. False when it is too much for a minute.
    bool MaySpeak(const std::string& user, std::int64_t utcMilliseconds);
    void Publish(const std::string& topic, const std::string& payload);
    pid_t BrokerProcess() const { return broker_ ? broker_->ProcessId() : 0; }

private:
    struct Invitation {
        std::string SecretHash;
        std::int64_t Until = 0;
    };

    void StartBroker();
    WebAnswer AnswerPage(RouteContext& context, const WebRequest& request);
    WebAnswer Authenticate(RouteContext& context, const WebRequest& request);
    WebAnswer Register(RouteContext& context, const WebRequest& request);

    const Server server_;
    const Broker::Options options_;
    std::string certificate_;
    std::map<std::string, Invitation> invitations_;  // by player
    RecentCount said_;                               // by user
    std::optional<Broker> broker_;
    std::optional<WebServer> pages_;
};

}  // namespace server
