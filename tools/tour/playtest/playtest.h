#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/device/random_bits.h"
#include "engine/driver/driver.h"
#include "engine/driver/script.h"
#include "server/program/console.h"

namespace app {
class Game;
}
namespace metagame {
class HeadlessPlayer;
class MetagameProvider;
}  // namespace metagame
namespace server {
class RouteContext;
}  // namespace server

namespace tour {

class SecondGame;

// Whom a second game plays, and on which server.
struct Visit {
    int Port = 0, WebPort = 0;
    std::string PlayerId, Token;
    std::uint32_t Number = 0;  // each has its own, from 1 on
};

struct PlaytestOptions {
    // "new", "day", "week" or "late"; "none" has neither game nor server. README.md tells what they own.
    std::string Account = "week";
    engine::Vec2 Screen = {540, 960};  // a screen that is twice as high as wide has a notch
    bool Pictures = false;
    std::string Language = {};
    std::string Host = "127.0.0.1";    // as the player calls this machine
    std::string ContentFolder = {};    // the tree's own unless given
    std::string ServerFolder = {};     // where the server keeps its accounts; else they go with the device
    bool PlayMoney = true;             // as on the server that the game starts for itself
    std::optional<Visit> Visits = {};  // instead of an account and a server of its own
};

// The whole game, its real server and a driver, on one clock that only runs while they play:
//
//     tour::Playtest test({.Account = "week"});
//     test.Play("have hard 0; press mailbox btn_collect_all; expect RewardsView");
//     EXPECT_EQ(test.Provider().CurrenciesCache()…, 100);
//
// The game is started by the first thing that needs it; until then the account can be changed at no cost.
class Playtest {
public:
    explicit Playtest(const PlaytestOptions& options = {});
    ~Playtest();

    // Commands of the driver's language and those of commands.cpp. Throws when one fails.
    void Play(std::string_view commands);
    void Run(const engine::Script::Words& command);
    // What is wrong with the screen and the log, one line each.
    std::vector<std::string> Problems();
    // Of the game whose turn it is: `as other0` gives it to a second one, `as me` takes it back.
    void Shot(const std::filesystem::path& file);

    // These start the game.
    engine::Driver& Player();
    app::Game& Game();
    metagame::MetagameProvider& Provider();

    // To the hub, with whatever popups it has put away. A new player gets as far as the log-in.
    void Start();
    // As a tap on the game's icon does: the loading screen is next. A game that runs is ended first.
    void Launch();
    // Whether the player has left the game since it was launched.
    bool HasQuit() const { return hasQuit_; }

    engine::Host& Host() { return *host_; }
    engine::Script& Script() { return *script_; }
    server::GameServer& Server();
    // Of a new player, once they have logged in.
    const std::string& PlayerId();
    // The server's other clubs, as accounts.h describes them.
    const std::vector<std::string>& Others() const { return others_; }
    // Reads or changes the player's state on the server. A game that runs only hears of what is pushed.
    void OnServer(const std::function<void(server::RouteContext&)>& action);
    // A second player without a screen, logged in for as long as it is held: one of Others(), or the player once more.
    std::unique_ptr<metagame::HeadlessPlayer> LogIn(const std::string& playerId);
    // Throws unless the game shows what another log-in is told.
    void ExpectInSync();

    // Has the factory make a screen and shows it: by the name of an Opener, the key of its view, or the method.
    void Open(const std::string& name);
    // The keys of the views that are seen, tabs and overlays too; and of all that the factory makes.
    std::vector<std::string> SeenViews() const;
    static std::vector<std::string> AllViews();

private:
    void AddCommands();
    void AddAccountCommands();
    void AddServerCommands();
    void AddBattleCommands();
    void AddSetUp(engine::Script::Command command);
    void AddChatCommands();
    void AddSecondGameCommands();
    // "me" or "otherN".
    const std::string& IdOf(const std::string& who);
    // The game whose turn it is, unless that is the first.
    SecondGame* Second();
    int Port();
    std::string TokenOf(const std::string& playerId);
    void StartServer(bool withChat = false);
    void MarkOffersSeen();
    void CloseEveryPopup();

    const engine::RepeatableBits repeatable_;
    const PlaytestOptions options_;
    std::unique_ptr<engine::Host> host_;
    engine::Driver driver_;
    std::unique_ptr<engine::Script> script_;
    std::set<std::string> beforeStart_;  // the commands that need no game
    std::set<std::string> staysHere_;    // those that no second game is handed
    server::SettableClock serverClock_;  // follows the host's
    engine::Subscription tick_, quit_;
    engine::Subscription late_;  // sends what a slow line has held up
    bool hasQuit_ = false;
    std::unique_ptr<server::GameServer> server_;
    std::string playerId_;
    std::vector<std::string> others_;
    std::unique_ptr<app::Game> game_;
    std::map<std::string, std::unique_ptr<SecondGame>> seconds_;  // by "otherN"
    std::string turn_ = "me";
};

}  // namespace tour
