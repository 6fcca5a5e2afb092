#pragma once

#include <string>
#include <string_view>

#include "../player.h"
#include "metagame/local_game.h"

namespace bot {

// From a log-in until the player leaves: does one thing at a time, and waits for the server's word on it.
class Visit {
public:
    Visit(testing::LocalGame& local, Player& player);
    ~Visit();

    Player& operator*() const { return player_; }
    metagame::MetagameProvider* operator->() const { return &player_.Provider(); }

    // Until what the player has begun is done. Returns what was noted meanwhile.
    std::string Settle();
    // One of the actions that the player of chance has, by its name. False when it isn't possible.
    bool Do(std::string_view action);
    // Until it isn't possible any more, or so many times.
    void Repeat(std::string_view action, int most = 50);
    // What the last action or wait has noted.
    const std::string& Notes() const { return notes_; }

private:
    testing::LocalGame& local_;
    Player& player_;
    std::unique_ptr<metagame::HeadlessPlayer> game_;
    std::string notes_;
};

}  // namespace bot
