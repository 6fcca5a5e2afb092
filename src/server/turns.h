#pragma once

#include <asio/io_context.hpp>
#include <chrono>
#include <functional>
#include <map>
#include <string>
#include <vector>

namespace server {

// Decides whose request is served next: that of whoever has taken the least of the server's time lately, first by
// address and then by player. So those who ask for much wait for each other, and nobody else waits for them.
class Turns {
public:
    explicit Turns(asio::io_context& io) : io_(io) {}

    // Calls `serve` on the io_context when its turn has come, never at once.
    void Await(const std::string& address, const std::string& playerId, std::function<void()> serve);

private:
    struct Waiting {
        std::string Address;
        std::string Player;  // with the address, since strangers have no name
        std::function<void()> Serve;
    };

    void TakeNextSoon();
    void TakeNext();
    void ForgetSlowly();
    double TimeOf(const std::string& asker) const;

    asio::io_context& io_;
    std::vector<Waiting> waiting_;         // in the order of their coming
    std::map<std::string, double> spent_;  // the seconds that each address and each player has had
    std::chrono::steady_clock::time_point forgotAt_ = std::chrono::steady_clock::now();
};

}  // namespace server
