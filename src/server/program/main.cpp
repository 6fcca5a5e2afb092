#include <poll.h>
#include <sys/signalfd.h>
#include <unistd.h>

#include <csignal>
#include <iostream>
#include <map>
#include <string>

#include "server/game_server.h"
#include "server/program/console.h"

// game-server: the local game server as a program of its own. It takes commands line by line and runs until it is told
// to stop by a signal.

namespace {

constexpr char Usage[] =
    "Usage: game-server [--content FOLDER] [--data FOLDER] [--address IP] [--port NUMBER] [--web-port NUMBER] [--json] "
    "[--plain]\n";

void Run(server::GameServer& server, int signals) {
    pollfd sources[] = {{signals, POLLIN, 0}, {STDIN_FILENO, POLLIN, 0}};
    std::string typed;
    while (poll(sources, 2, -1) >= 0 && sources[0].revents == 0) {
        char piece[512];
        const ssize_t size = read(STDIN_FILENO, piece, sizeof piece);
        if (size <= 0) sources[1].fd = -1;
        typed.append(piece, size > 0 ? static_cast<std::size_t>(size) : 0);
        for (std::size_t end; (end = typed.find('\n')) != std::string::npos; typed.erase(0, end + 1)) {
            try {
                std::cout << server::Obey(server, typed.substr(0, end)) << std::endl;
            } catch (const std::exception& error) {
                std::cout << error.what() << std::endl;
            }
        }
    }
}

}  // namespace

int main(int count, char** words) {
    std::map<std::string, std::string> given = {{"--content", "content"},
                                                {"--data", "game-server-data"},
                                                {"--address", "127.0.0.1"},
                                                {"--port", "3250"},
                                                {"--web-port", "3251"}};
    server::ServerOptions options;
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        if (word == "--json") {
            options.Json = true;
        } else if (word == "--plain") {
            options.Tls = false;
        } else if (given.contains(word) && i + 1 < count) {
            given[word] = words[++i];
        } else {
            std::cerr << Usage;
            return 2;
        }
    }
    // Blocked before there are threads, so that only the file descriptor gets them.
    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGINT);
    sigaddset(&endings, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);
    try {
        options.ContentFolder = given["--content"];
        options.DataFolder = given["--data"];
        options.Address = given["--address"];
        options.Port = std::stoi(given["--port"]);
        options.WebPort = std::stoi(given["--web-port"]);
        server::GameServer server(options);
        std::cout << "Listening on " << options.Address << ":" << server.Port();
        if (options.Tls) std::cout << ", known by " << server.CertificateFile();
        std::cout << ", and for web requests on port " << server.WebPort() << std::endl;
        Run(server, signalfd(-1, &endings, SFD_CLOEXEC));
    } catch (const std::exception& error) {
        std::cerr << "game-server: " << error.what() << "\n";
        return 1;
    }
    return 0;
}
