#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <random>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "protocol/routes.h"
#include "server/document.h"

namespace google::protobuf {
class Message;
}

namespace protos {
class AuthenticatePayload;
class DataPlayer;
}  // namespace protos

namespace server {

class ChatService;
class Configurations;

// Thrown by a handler that does not do what it is asked to. The client gets it as its error, and everything that the
// handler has changed so far is undone.
struct Refusal {
    std::string Code;
    std::string Message;
    std::map<std::string, std::string> Metadata = {};
};

// What an honest client never asks for: it has to start anew from the server's state.
inline void Require(bool condition, const std::string& reason) {
    if (!condition) throw Refusal{"400", reason};
}

// What the player may well ask for and can't have: the text of this key tells why.
inline void Check(bool condition, const std::string& textKey) {
    if (!condition) throw Refusal{"OXI-600", textKey};
}

// What the handlers share: the world they change.
struct World {
    DocumentStore& Documents;
    const Configurations& Configs;
    const Configurations& OwnConfigs;  // those that clients don't get, content/server/*.json
    const nlohmann::json& Settings;    // the server's own, content/server/settings.json
    std::string ContentFolder;
    std::string NewAccount;  // the state in which accounts begin, content/server/new_account.json
    std::function<std::int64_t()> UtcMilliseconds;
    std::mt19937_64 Random;
    std::function<bool(const std::string& playerId)> IsOnline;
    bool AcceptsPlayMoney = false;
    ChatService* Chat = nullptr;
};

// One request, as its handler sees it: who asks, and all that there is to look at and to change. Just change it: when
// the handler returns, the changes are saved before the answer goes out; when it throws, they are undone.
class RouteContext {
public:
    RouteContext(World& world, std::string playerId) : world_(world), playerId_(std::move(playerId)) {}

    // Who is logged in on this connection; empty before the log-in.
    const std::string& PlayerId() const { return playerId_; }
    void LogInAs(std::string playerId) { playerId_ = std::move(playerId); }

    // For what this request brings to another player, whose state it changes like that of one who asks. Pushes go
    // through this context alone.
    RouteContext For(const std::string& playerId) const { return {world_, playerId}; }

    // All that the client is told at log-in, which is the player's whole state.
    protos::AuthenticatePayload& State();
    protos::DataPlayer& Player();
    // Any further message that the server keeps for this player. Empty at first.
    template <class T>
    T& Own() {
        return Account(playerId_).Get<T>();
    }

    // Another player's account; refuses the request when there is none.
    Document& Account(const std::string& playerId);
    bool HasAccount(const std::string& playerId) { return world_.Documents.Find("accounts/" + playerId) != nullptr; }
    bool IsOnline(const std::string& playerId) const { return world_.IsOnline(playerId); }
    // Whatever belongs to no single player, such as "guilds/…".
    DocumentStore& Documents() { return world_.Documents; }
    // Null when this server runs no chat.
    ChatService* Chat() const { return world_.Chat; }

    // A configuration, as in content/<name>.json.
    const nlohmann::json& Config(std::string_view name) const;
    const Configurations& Configs() const { return world_.Configs; }
    const Configurations& OwnConfigs() const { return world_.OwnConfigs; }
    const nlohmann::json& Settings() const { return world_.Settings; }
    bool AcceptsPlayMoney() const { return world_.AcceptsPlayMoney; }
    const std::string& ContentFolder() const { return world_.ContentFolder; }
    const std::string& NewAccount() const { return world_.NewAccount; }

    // Seconds since 1970, which all times in messages are unless their names say otherwise.
    std::int64_t Now() const { return world_.UtcMilliseconds() / 1000; }
    std::int64_t NowMilliseconds() const { return world_.UtcMilliseconds(); }
    std::mt19937_64& Random() { return world_.Random; }

    // Sends a message to a player if they are online, once the request is done:
    //     context.Push<routes::RefreshStorePush>(friendId, {});
    template <protocol::PushRoute Route>
    void Push(const std::string& playerId, const typename Route::Message& message) {
        Push(playerId, std::string(Route::Route), message);
    }
    void Push(const std::string& playerId, std::string route, const google::protobuf::Message& message);

    // The answer holds something that must not be stored. If the client asks again, the handler runs again.
    void KeepAnswerSecret() { isAnswerSecret_ = true; }
    bool IsAnswerSecret() const { return isAnswerSecret_; }

    struct PendingPush {
        std::string PlayerId;
        std::string Route;
        std::shared_ptr<const google::protobuf::Message> Message;
    };
    std::vector<PendingPush> TakePushes() { return std::exchange(pushes_, {}); }

private:
    World& world_;
    std::string playerId_;
    std::vector<PendingPush> pushes_;
    bool isAnswerSecret_ = false;
};

}  // namespace server
