/*
 * Runs a second game in a child process and gives it orders as lines of JSON over a socket pair.
 * On the first game's side, Run, Problems and Shot all go through Ask; on the other,
 * PlaySecondGame reads each order and has CarryOut apply it to a Playtest of its own. The two
 * sides speak strictly in turn, beginning with a welcome that the child acknowledges. Orders and
 * answers carry the sender's time, and the receiver skips ahead to it before doing anything else.
 * During a long order the child also stops at each new second until the first game has caught up.
 */
#include "tour/playtest/second_game.h"

#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <nlohmann/json.hpp>
#include <optional>
#include <system_error>

#include "engine/core/in_flight.h"
#include "engine/driver/host.h"
#include "tour/playtest/playtest.h"

namespace tour {

using nlohmann::json;

// A line of JSON for each message, over a socket that it owns.
class GameLink {
public:
    explicit GameLink(int socket) : socket_(socket) {}
    ~GameLink() { close(socket_); }
    GameLink(const GameLink&) = delete;
    GameLink& operator=(const GameLink&) = delete;

    void Say(const json& message) const {
        // An error text or a log line may hold bytes that are not valid UTF-8; they are replaced,
        // where the default would throw. A line break inside a string is escaped, so a real one
        // can mark the end of the message.
        const std::string line = message.dump(-1, ' ', false, json::error_handler_t::replace) + "\n";
        // If the other side has gone, this flag turns what would be a deadly SIGPIPE into an
        // error, which is ignored here: the next Hear finds the socket closed.
        send(socket_, line.data(), line.size(), MSG_NOSIGNAL);
    }

    // Nothing when the other side has gone. It never says more before it has its answer.
    std::optional<json> Hear() const {
        std::string line;
        // A stream keeps no message borders, so a long line may come in several pieces. Stopping
        // at a final line break relies on the two sides taking turns.
        while (!line.ends_with('\n')) {
            char piece[4096];
            const ssize_t size = TEMP_FAILURE_RETRY(recv(socket_, piece, sizeof piece, 0));
            if (size <= 0) return std::nullopt;
            line.append(piece, static_cast<std::size_t>(size));
        }
        return json::parse(line);
    }

private:
    const int socket_;
};

// The field names serve as the JSON keys on both sides. A field added to Visit has to be added
// here too, or the second game gets its default.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Visit, Port, WebPort, PlayerId, Token, Number)

namespace {

constexpr std::int64_t MicrosecondsInSecond = 1'000'000;

std::int64_t TimeOf(engine::Host& host) {
    return host.Loop().Clock().UtcMicroseconds();
}

// One frame, which ends at the other game's time and brings whatever that has caused.
void CatchUp(engine::Host& host, const json& message) {
    // With the message at 5,250,000 and this clock at 5,000,000 microseconds, the host skips 0.25
    // seconds. If this clock is already ahead, the difference is negative and counts as 0, so time
    // does not run backwards.
    const std::int64_t behind = message.at("time").get<std::int64_t>() - TimeOf(host);
    engine::ExpectNews();
    host.Skip(static_cast<double>(std::max<std::int64_t>(behind, 0)) / MicrosecondsInSecond);
}

json CarryOut(Playtest& test, const json& order) {
    json answer = json::object();
    try {
        if (order.contains("run")) test.Run(order["run"].get<engine::Script::Words>());
        if (order.contains("shot")) test.Shot(order["shot"].get<std::string>());
        if (order.contains("problems")) answer["problems"] = test.Problems();
    } catch (const std::exception& error) {
        // The error travels as part of the answer: Ask throws it again in the first process, while
        // this one lives on and can take the next order.
        answer["error"] = error.what();
    }
    // Both processes write to the same standard output. What this one has printed must be out
    // before the answer lets the other go on, or the lines would change places.
    std::fflush(stdout);
    answer["time"] = TimeOf(test.Host());
    return answer;
}

}  // namespace

SecondGame::SecondGame(const PlaytestOptions& options, engine::Host& host) : host_(host) {
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) {
        throw std::system_error(errno, std::generic_category());
    }
    link_ = std::make_unique<GameLink>(ends[0]);
    const GameLink theirs(ends[1]);

    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, ends[1], STDIN_FILENO);
    // The child keeps its three standard streams, with the socket as its input, and inherits no
    // other open file of the first game.
    posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);
    // The program is looked for beside the one that is running, so a playtest inside another
    // program of the same folder finds it as well.
    const auto program = std::filesystem::read_symlink("/proc/self/exe").replace_filename("tour");
    const char* const words[] = {program.c_str(), "--second-game", nullptr};
    const int error =
        posix_spawn(&process_, program.c_str(), &files, nullptr, const_cast<char* const*>(words), environ);
    posix_spawn_file_actions_destroy(&files);
    if (error != 0) throw std::system_error(error, std::generic_category(), program.string());

    link_->Say({{"visit", *options.Visits},
                {"width", options.Screen.x},
                {"height", options.Screen.y},
                {"pictures", options.Pictures},
                {"language", options.Language}});
    // One that doesn't start fails at the first order.
    link_->Hear();
}

SecondGame::~SecondGame() {
    // The socket has to close first: that ends the child's loop in PlaySecondGame. Waiting before
    // it would leave each process waiting for the other.
    link_.reset();
    TEMP_FAILURE_RETRY(waitpid(process_, nullptr, 0));
}

void SecondGame::Run(const engine::Script::Words& command) {
    Ask({{"run", command}});
}

std::vector<std::string> SecondGame::Problems() {
    return Ask({{"problems", true}}).at("problems");
}

void SecondGame::Shot(const std::filesystem::path& file) {
    Ask({{"shot", file.string()}});
}

// Sends one order and reads until its final answer. A message with "waits" is only a stop on the
// way: this game catches up, and the empty object lets the child go on. Catching up comes before
// the look at "error", so the clocks agree after a failed order too.
json SecondGame::Ask(json order) {
    std::fflush(stdout);
    order["time"] = TimeOf(host_);
    link_->Say(order);
    while (const auto answer = link_->Hear()) {
        CatchUp(host_, *answer);
        if (answer->contains("error")) throw engine::DriverError(answer->at("error").get<std::string>());
        if (!answer->contains("waits")) return *answer;
        link_->Say(json::object());
    }
    throw engine::DriverError("the second game has ended");
}

void PlaySecondGame() {
    const GameLink link(STDIN_FILENO);
    const json welcome = link.Hear().value();
    Playtest test({.Screen = {welcome.at("width").get<float>(), welcome.at("height").get<float>()},
                   .Pictures = welcome.at("pictures"),
                   .Language = welcome.at("language"),
                   .Visits = welcome.at("visit").get<Visit>()});
    // The constructor of SecondGame waits for this line, which says that the Playtest has been
    // made.
    link.Say(json::object());

    engine::Host& host = test.Host();
    while (const auto order = link.Hear()) {
        CatchUp(host, *order);
        // The server's clock is the first game's, so that has to follow second by second.
        std::int64_t told = TimeOf(host) / MicrosecondsInSecond;
        // Subscribed after CatchUp and dropped at the end of each order. If a frame begins at 8.03
        // seconds and the last one told was 7, exchange returns 7, and one "waits" message goes
        // out; further frames within second 8 pass without a word.
        const engine::Subscription frames = host.Loop().On(engine::Phase::Begin).Subscribe([&] {
            const std::int64_t second = TimeOf(host) / MicrosecondsInSecond;
            if (std::exchange(told, second) == second) return;
            link.Say({{"time", TimeOf(host)}, {"waits", true}});
            link.Hear();
            engine::ExpectNews();
        });
        link.Say(CarryOut(test, *order));
    }
}

}  // namespace tour
