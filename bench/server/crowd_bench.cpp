/*
 * Measures single requests over the wire against a server process with a full set of accounts.
 * Crowd first fills a temporary data folder through a GameServer inside this process, then starts
 * the server program on that folder and logs a client in as the last account made. Ask sends one
 * route repeatedly through that client and reports the times and the server's peak memory. The
 * routes and their arguments are registered at the bottom.
 */
#include <benchmark/benchmark.h>
#include <stdlib.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <optional>
#include <ranges>
#include <string>

#include "metagame/heroes/deck/deck.h"
#include "protocol/authenticate_payload.pb.h"
#include "protocol/routes/authentication.h"
#include "protocol/routes/friends.h"
#include "protocol/routes/leaderboard.h"
#include "protocol/routes/player.h"
#include "protocol/routes/pvp_arena.h"
#include "server/accounts.h"
#include "server/game_server.h"
#include "server/handlers/house/house.h"
#include "server/handlers/pvp/ladder.h"
#include "server/server_program.h"
#include "server/wire_client.h"

// What one player's requests cost on bin/game-server when it has 10,000 accounts, on the disk that TMPDIR names.

namespace {

// Must be a multiple of the batch size in Fill, which makes whole batches only.
constexpr int Accounts = 10'000;

// Gives the current player a deck for the arena and a score on its ladder. The heroes are the
// first five of the first house club.
void EnterArena(server::RouteContext& context, int points) {
    protos::DataDeck& deck = *context.State().add_datadecks();
    deck.set_deckkey(std::string(metagame::GetDeckKey(battle::MatchType::PvpArena)));
    for (const std::string& heroKey : server::House::Get(context).Clubs.front().Heroes | std::views::take(5)) {
        protos::DataInventoryHero& hero = *context.State().add_heroes();
        // The hero's key doubles as its id, so the deck can refer to it below.
        hero.set_id(heroKey);
        hero.set_iteminfoid(heroKey);
        hero.set_tier(protos::A);
        hero.set_baselevel(100);
        deck.add_heroids(heroKey);
    }
    server::Ladder::Current(context, battle::MatchType::PvpArena).AddScore(context.PlayerId(), points);
}

// The members are optional because the program may start only once Fill has written the accounts.
class Crowd {
public:
    Crowd() {
        // mkdtemp writes the real name over the X's, so it needs a writable buffer. The temporary
        // string lives until the end of this statement, by which time the name has been copied.
        folder_ = mkdtemp((std::filesystem::temp_directory_path() / "hero-club-XXXXXX").string().data());
        // The server used for filling is local to Fill and is gone before the program opens the
        // same folder.
        Fill();
        program_.emplace(HC_SERVER_PROGRAM, HC_SOURCE_DIR "/content", folder_, std::vector<std::string>{"--plain"});
        client_.emplace(program_->Port());
        client_->Ask<routes::Authenticate>(key_);
    }
    ~Crowd() {
        // The program has to end before its folder is removed, or it could still be writing there.
        program_.reset();
        std::filesystem::remove_all(folder_);
    }

    testing::WireClient& Client() { return *client_; }
    // The most that the server has held so far.
    double Megabytes() const {
        // Linux gives the peak of resident memory as VmHWM, in kilobytes: 51200 becomes 50.
        // Without such a line the result is 0.
        std::ifstream status("/proc/" + std::to_string(program_->Id()) + "/status");
        std::string word;
        while (status >> word && word != "VmHWM:") {
        }
        double kilobytes = 0;
        status >> kilobytes;
        return kilobytes / 1024;
    }

private:
    void Fill() {
        server::GameServer server({.ContentFolder = HC_SOURCE_DIR "/content", .DataFolder = folder_, .Tls = false});
        constexpr int atOnce = 100;
        for (int first = 0; first < Accounts; first += atOnce) {
            // Each call makes a hundred accounts in one context, so filling takes 100 calls
            // instead of 10,000.
            server.As("", [&](server::RouteContext& context) {
                for (int i = first; i < first + atOnce; ++i) {
                    context.LogInAs(server::CreateAccount(context, 1));
                    context.Player().set_username("Club " + std::to_string(i));
                    // Stages run from 200 to 259 and arena points from 0 to 499, so many accounts
                    // tie: each score is given to 20 of them.
                    context.Player().set_campaignstageid(200 + i % 60);
                    server::StateAtLogin(context);
                    EnterArena(context, i % 500);
                }
                // Overwritten by each batch; the key that remains belongs to the account named
                // "Club 9999".
                key_ = {{"id", context.PlayerId()},
                        {"security_token", server::IssueToken(context, context.PlayerId())}};
            });
        }
    }

    std::string folder_;
    nlohmann::json key_;
    std::optional<testing::ServerProgram> program_;
    std::optional<testing::WireClient> client_;
};

// `args` makes those of the n-th request.
void Ask(benchmark::State& state, std::string_view route, nlohmann::json (*args)(int n)) {
    // Made at the first request and shared by all the benchmarks, so the accounts are created
    // once. The memory figure is therefore a peak over everything run so far.
    static Crowd crowd;
    state.SetLabel(route == routes::PlayerChangeName::Route ? "limit: 1 ms, 100 MB" : "limit: 5 ms, 100 MB");
    int n = 0;
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        if (crowd.Client().Ask(route, args(++n)).Code != "200") return state.SkipWithError("The server refuses");
        const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - start;
        // Shown on its own, since one slow first request would hardly be seen in the mean of 300.
        if (n == 1) state.counters["first ms"] = took.count();
    }
    state.counters["server MB"] = crowd.Megabytes();
}

// The initializer runs as the program's globals are set up, which registers the benchmarks before
// main looks for them.
const bool registered = [] {
    using nlohmann::json;
    const auto add = [](const char* name, std::string_view route, json (*args)(int)) {
        // Real time is what counts, because the work is done in another process whose processor
        // time this one does not see.
        benchmark::RegisterBenchmark(name, Ask, route, args)
            ->Iterations(300)
            ->UseRealTime()
            ->Unit(benchmark::kMillisecond);
    };
    const std::string_view search = routes::SearchPlayersByName::Route;
    // The number changes with each request, " 1", then " 2", so no search repeats an earlier one.
    add("SearchThatFindsOthersEachTime", search, [](int n) { return json{{"name", " " + std::to_string(n)}}; });
    add("SearchThatAllMatch", search, [](int) { return json{{"name", "club"}}; });
    add("Suggestions", search, [](int) { return json::object(); });
    add("Leaderboard", routes::GetLeaderboard::Route, [](int) { return json{{"leaderboardId", "campaignstage"}}; });
    add("ArenaLadder", routes::GetPvPArenaLeaderboard::Route, [](int) { return json::object(); });
    add("ArenaOpponents", routes::GetPvPArenaPossibleOpponents::Route, [](int) { return json::object(); });
    add("ArenaBadge", routes::HasPvPArenaRewardToReceive::Route, [](int) { return json::object(); });
    // A new name each time, so that every request has something to change.
    add("Write", routes::PlayerChangeName::Route, [](int n) { return json{{"name", "Name " + std::to_string(n)}}; });
    return true;
}();

}  // namespace
