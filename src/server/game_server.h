#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "server/route_context.h"

namespace server {

struct ServerOptions {
    std::string ContentFolder = {};
    std::string DataFolder = {};  // made at the first start, with the server's key
    std::string Address = "127.0.0.1";
    int Port = 0;     // 0 takes a free one
    int WebPort = 0;  // for plain web requests, which only come from this machine; 0 takes a free one
    // Only with TLS can the server be reached from other machines.
    bool Tls = true;
    // Whether messages travel as JSON; bigger, but readable.
    bool Json = false;
    std::function<std::int64_t()> UtcMilliseconds = nullptr;  // the system's clock unless given
    std::uint64_t Seed = 0;                                   // of all chance; 0 takes a random one
    // How often the server looks whether something has come due for players who ask for nothing.
    int RoundMilliseconds = 10'000;
    // A player who logs in elsewhere stays logged in here, too. For comparing what the two are shown.
    bool SeveralDevices = false;
    // Whatever costs real money can be had for nothing. For a server that has no other player than its owner.
    bool PlayMoney = false;
    // Whether it runs the chat, whose broker is a process of its own.
    bool Chat = false;
};

enum class FaultKind {
    Delay,        // answers late
    Stall,        // does it, but nothing more reaches the player until the faults are cleared
    Fail,         // answers with an error, and does nothing
    Ignore,       // neither does anything nor answers
    DropRequest,  // loses the connection before it does anything
    DropAnswer,   // loses the connection when all is done, but before it answers
};

// What the server does wrong on purpose when it gets a request.
struct Fault {
    FaultKind Kind = FaultKind::Delay;
    int Times = -1;  // negative: from now on
    int Milliseconds = 0;
    std::string Code = {};
    std::string Message = {};
};

// The game server: accounts, configurations and all handlers, on a thread of its own. Runs as a program or inside
// another one. Its operations may be called from any thread but its own.
class GameServer {
public:
    // Listens when this returns. Throws when it can't.
    explicit GameServer(ServerOptions options);
    ~GameServer();

    int Port() const;
    int WebPort() const;
    // What clients have to know the server by.
    const std::string& CertificateFile() const;

    // Acts as a request of this player would, and returns when the changes are saved. For tests and cheats.
    void As(const std::string& playerId, const std::function<void(RouteContext&)>& action);

    // The machine's clock was set on purpose: the server follows it at once, also back.
    void TrustClock();

    // The latest fault of a route counts; "*" stands for all that have none.
    void Inject(const std::string& route, Fault fault);
    // A slow line: whatever is sent arrives late by some time between the two, in its order. It leaves when
    // SendWhatIsDue() finds it due by the server's clock.
    void Lag(int leastMilliseconds, int mostMilliseconds);
    void SendWhatIsDue();
    // The line is well again.
    void ClearFaults();
    // Everybody when no player is named. The reason is one that clients know, such as session::PlayedElsewhere.
    void Kick(const std::string& playerId = "", const std::string& reason = "");
    void DropConnections();

private:
    class Implementation;
    std::unique_ptr<Implementation> implementation_;
};

}  // namespace server
