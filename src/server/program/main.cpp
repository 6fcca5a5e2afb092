/*
 * Starts the game server from its command line and feeds it typed lines until a signal ends it.
 * Options are parsed first, then the signals are blocked, the address is resolved, the clock is
 * chosen and the server is built; after that Run passes complete lines to Obey. The clock and the
 * repeatable bits are created before the server, so that they outlive it. The exit code is 0 after
 * a normal end or a request for help, 1 when something fails and 2 for wrong arguments.
 */
#include <poll.h>
#include <sys/signalfd.h>
#include <unistd.h>

#include <CLI/CLI.hpp>
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <csignal>
#include <filesystem>
#include <iostream>
#include <optional>
#include <stdexcept>
#include <string>
#include <system_error>

#include "engine/core/clock.h"
#include "engine/device/files.h"
#include "engine/device/random_bits.h"
#include "server/game_server.h"
#include "server/program/console.h"

// game-server: the local game server as a program of its own. It takes commands line by line and runs until it is told
// to stop by a signal.

namespace {

// Waits for the signal descriptor and standard input together, without a time limit. A signal ends
// the loop even when input is ready as well, because it is tested first.
void Run(server::Console console, int signals) {
    pollfd sources[] = {{signals, POLLIN, 0}, {STDIN_FILENO, POLLIN, 0}};
    std::string typed;
    while (poll(sources, 2, -1) >= 0 && sources[0].revents == 0) {
        char piece[512];
        const ssize_t size = read(STDIN_FILENO, piece, sizeof piece);
        // At the end of input, or on a read error, the descriptor becomes -1, which poll ignores.
        // The server goes on without a console, and the loop doesn't spin on an input that is
        // always ready.
        if (size <= 0) sources[1].fd = -1;
        typed.append(piece, size > 0 ? static_cast<std::size_t>(size) : 0);
        // A read may bring half a line or several. Each complete line is obeyed and erased with
        // its newline, and the rest waits: \"players\\nclo\" runs players and keeps \"clo\".
        for (std::size_t end; (end = typed.find('\n')) != std::string::npos; typed.erase(0, end + 1)) {
            std::cout << server::Obey(console, typed.substr(0, end)) << std::endl;
        }
    }
}

// The older kind of address where a name has both: that is what others are told.
std::string AddressOf(const std::string& name) {
    asio::io_context io;
    std::error_code error;
    std::string address;
    for (const auto& found : asio::ip::tcp::resolver(io).resolve(name, "", error)) {
        const asio::ip::address each = found.endpoint().address();
        // The first address found is kept for the case that there is no IPv4 one; the first IPv4
        // address replaces it and ends the search.
        if (address.empty() || each.is_v4()) address = each.to_string();
        if (each.is_v4()) break;
    }
    if (address.empty()) throw std::runtime_error("--address " + name + ": " + error.message());
    return address;
}

// Nothing depends on the machine's clock or on chance any more.
void FollowScript(server::ServerOptions& options, const std::string& clockFile) {
    // The file is read anew whenever the time is asked for, so a script moves the clock by
    // rewriting it. The name is captured by value, as this function outlives the call. If the file
    // can't be read, HandClock tells the time.
    options.UtcMilliseconds = [clockFile]() -> std::int64_t {
        const auto told = engine::ReadFile(clockFile);
        return told ? std::stoll(*told) : engine::HandClock().UtcMicroseconds() / 1000;
    };
    options.Seed = 1;
    options.RoundMilliseconds = 24 * 3600 * 1000;
}

}  // namespace

int main(int count, char** words) {
    server::ServerOptions options{
        .ContentFolder = "content", .DataFolder = "game-server-data", .Port = 3250, .WebPort = 3251, .Chat = true};
    CLI::App app("The game's server. While it runs, type help to see what it can be told.", "game-server");
    app.option_defaults()->always_capture_default();
    app.add_option("--content", options.ContentFolder, "The game's configurations")->check(CLI::ExistingDirectory);
    app.add_option("--data", options.DataFolder, "Where accounts and the server's key are kept");
    auto* address = app.add_option("--address", options.Address, "The address or name to listen on");
    app.add_option("--port", options.Port, "For the game; 0 takes a free one")->check(CLI::Range(0, 65535));
    app.add_option("--web-port", options.WebPort, "For web requests; 0 takes a free one")->check(CLI::Range(0, 65535));
    app.add_flag("--json", options.Json, "Messages travel as JSON");
    app.add_flag_callback(
        "--plain", [&] { options.Tls = false; }, "Without TLS, for this machine only");
    app.add_flag_callback(
        "--no-chat", [&] { options.Chat = false; }, "Starts no chat broker");
    app.add_flag("--several-devices", options.SeveralDevices, "A new log-in doesn't end the player's earlier ones");
    app.add_flag("--play-money", options.PlayMoney, "What costs real money can be bought, and nothing is charged");
    std::string clockFile;
    app.add_option("--clock-file", clockFile,
                   "For scripts: a headless game tells the time here, and every run is alike")
        ->excludes(address);
    try {
        app.parse(count, words);
    } catch (const CLI::ParseError& error) {
        // Asking for help also arrives as a ParseError, but with exit code 0; real mistakes all
        // end with 2.
        return app.exit(error) == 0 ? 0 : 2;
    }

    // A file that may grow no more is a failed write like any other.
    std::signal(SIGXFSZ, SIG_IGN);
    // Blocked before there are threads, so that only the file descriptor gets them.
    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGINT);
    sigaddset(&endings, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);
    try {
        if (!std::filesystem::is_directory(options.ContentFolder))
            throw std::runtime_error("There is no folder " + options.ContentFolder +
                                     ". Start the server in the game's own folder, or name it with --content");
        // Replaces a name by the numeric address, which the server listens on and the line printed
        // below shows.
        options.Address = AddressOf(options.Address);
        server::SettableClock clock;
        // Captures the clock by reference; it is declared before the server and so is destroyed
        // after it.
        options.UtcMilliseconds = [&clock] { return clock.UtcMilliseconds(); };
        std::optional<engine::RepeatableBits> repeatable;
        if (!clockFile.empty()) {
            repeatable.emplace();
            // Must come after the line that installs the settable clock, since it replaces that
            // function, and before the server is built from the options.
            FollowScript(options, clockFile);
        }
        server::GameServer server(options);
        std::cout << "Listening on " << options.Address << ":" << server.Port();
        if (options.Tls) std::cout << ", known by " << server.CertificateFile();
        std::cout << ", and for web requests on port " << server.WebPort() << std::endl;
        // The blocked signals arrive through this descriptor as readable data, so they end Run in
        // the ordinary way and the server's destructor still runs.
        Run({server, clock}, signalfd(-1, &endings, SFD_CLOEXEC));
    } catch (const std::exception& error) {
        std::cerr << "game-server: " << error.what() << "\n";
        return 1;
    }
    return 0;
}
