/*
 * Records the order in which Turns serves. Once 'a' has cost "greedy" 20 ms, the unused address
 * goes first, then the new player at the used one, and greedy's own requests last, in their order.
 */
#include "server/turns.h"

#include <gtest/gtest.h>

#include <thread>

namespace {

TEST(Turns, NobodyWaitsForThoseWhoAskForMuch) {
    asio::io_context io;
    server::Turns turns(io);
    std::string served;
    const auto ask = [&](const char* address, const char* player, char name, int milliseconds) {
        turns.Await(address, player, [&served, name, milliseconds] {
            served += name;
            std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
        });
    };
    ask("far", "greedy", 'a', 20);
    io.run();
    // Having run out of work, the context needs this to run again.
    io.restart();
    for (const char name : {'b', 'c'}) ask("far", "greedy", name, 20);
    ask("far", "modest", 'd', 0);
    ask("near", "stranger", 'e', 0);
    io.run();
    EXPECT_EQ(served, "aedbc");
}

}  // namespace
