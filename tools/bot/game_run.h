#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "bot/club_view.h"
#include "metagame/economy/economy_game.h"
#include "metagame/local_game.h"
#include "player.h"
#include "server/server_program.h"

namespace bot {

struct RunOptions {
    std::uint64_t Seed = 1;
    int Steps = 100;
    bool Faults = false;  // connections drop, answers come late or fail, and the game is killed
    bool GoesOn = false;  // after a difference, from the server's state
    std::string Program;  // a game-server to start and play against, with a new club and without faults
};

// One player's game from its first log-in on. After each step a second log-in tells what the server knows.
class GameRun {
public:
    explicit GameRun(const RunOptions& options);

    // Prints what happens. The number of differences.
    int Play();

private:
    using Game = std::unique_ptr<metagame::HeadlessPlayer>;

    // A seed stands for a club, too: a new one, or one that has come far.
    void FillClub();
    void StartProgram();
    void BeginAnew();
    // To the next full ten seconds at least, so that the same seed sees the same times.
    void PassTime();
    // What screens ask for when they open.
    void OpenScreens();
    void Act();
    // Leaves the action in the middle.
    void BeginToAct();
    void MakeTrouble();

    // Until nothing is under way. False when that doesn't come.
    bool Settle(Game& game);
    // By cache and field.
    std::optional<std::string> FindLastingDifference();
    std::optional<std::string> FindDifference();
    // Screens draw what caches tell of: notes what they show now, and finds what has changed since without a word.
    void BeginToListen();
    std::optional<std::string> FindSilentChange() const;

    const RunOptions options_;
    const testing::GameContent content_;
    testing::LocalGame local_;
    std::optional<testing::ServerProgram> program_;
    Player player_;
    Game game_;
    engine::Subscription loggedIn_;
    std::optional<ClubView> shown_;
    std::vector<engine::Subscription> listening_;
    std::set<std::string_view> told_;
    bool hasResynced_ = false;
    bool hadTrouble_ = false;
    std::optional<server::FaultKind> trouble_;
};

}  // namespace bot
