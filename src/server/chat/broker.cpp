/*
 * Runs mosquitto as a child process and talks with the plugin in it over two socket pairs. The
 * port is reserved first because the configuration names it; then the configuration is written,
 * the child started, and a thread begins to answer its questions. On one pair the plugin asks and
 * Attend replies with a single byte from the callback; on the other Publish sends messages without
 * expecting a reply. The end of the child shows as a hangup on these sockets, which is how Attend
 * and WaitUntilListening learn of it.
 */
#include "server/chat/broker.h"

#include <fcntl.h>
#include <fmt/core.h>
#include <poll.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <csignal>
#include <filesystem>
#include <system_error>

#include "engine/core/faults.h"
#include "engine/device/files.h"
#include "server/bounds.h"

namespace server {

namespace {

using namespace broker_link;

// Started by root, the broker would become a user who can't read our files; anybody else it leaves as they are.
std::string Configure(const Broker::Options& options, int port) {
    // The plugin is looked for beside the running executable, whatever the working directory is.
    const auto plugin = std::filesystem::read_symlink("/proc/self/exe").replace_filename("chat-broker-plugin.so");
    // Told to listen on this one, the broker would take no connections of the older kind.
    const std::string address = options.Address == "::" ? "" : options.Address;
    // With the present bounds this allows 2048 bytes for a message, 4096 for a packet with its
    // topic and headers, and 512 connections.
    return fmt::format(
        "# Written by the game server at each start.\n"
        "user root\n"
        "allow_anonymous false\n"
        "plugin {}\n"
        "message_size_limit {}\n"
        "max_packet_size {}\n"
        "retain_available false\n"
        "persistent_client_expiration 1h\n"
        "set_tcp_nodelay true\n"
        "log_type error\n"
        "listener {} {}\n"
        "max_connections {}\n"
        "max_qos 0\n"
        "keyfile {}\n"
        "certfile {}\n",
        plugin.string(), Bounds::LongestChatMessage, 2 * Bounds::LongestChatMessage, port, address,
        2 * Bounds::MostConnections, options.KeyFile, options.CertificateFile);
}

}  // namespace

Broker::Socket::~Socket() {
    if (Number >= 0) close(Number);
}

Broker::Broker(const Options& options, Decide decide) : address_(options.Address) {
    ReservePort();
    const std::string configuration = options.Folder + "/broker.conf";
    const std::string log = options.Folder + "/broker.log";
    engine::WriteFile(configuration, Configure(options, port_));
    Spawn(configuration, log);
    // Started last, since the thread reads from the socket that Spawn creates.
    attendant_ =
        std::thread(engine::Guarded("the chat broker", [this, decide = std::move(decide)] { Attend(decide); }));
}

// It has nothing to save.
Broker::~Broker() {
    // The order matters: the thread sits in recv until the child's end of the socket closes, so
    // joining it before the kill could wait for ever. Waiting for the process also keeps it from
    // staying behind as a zombie.
    kill(process_, SIGKILL);
    TEMP_FAILURE_RETRY(waitpid(process_, nullptr, 0));
    attendant_.join();
}

// A socket that is bound but doesn't listen lets the broker have its port, and keeps the system from giving that to
// anybody else while the broker starts.
void Broker::ReservePort() {
    // Port 0 lets the system choose a free one; getsockname below writes the choice back into the
    // endpoint.
    asio::ip::tcp::endpoint place(asio::ip::make_address(address_), 0);
    auto size = static_cast<socklen_t>(place.size());
    const int shared = 1;
    const int number = reservation_.Number = socket(place.protocol().family(), SOCK_STREAM | SOCK_CLOEXEC, 0);
    // The chain stops at the first call that fails, so errno still belongs to that call when it is
    // thrown.
    if (number < 0 || setsockopt(number, SOL_SOCKET, SO_REUSEADDR, &shared, sizeof shared) != 0 ||
        bind(number, place.data(), size) != 0 || getsockname(number, place.data(), &size) != 0) {
        throw std::system_error(errno, std::generic_category(), "A port for the broker");
    }
    port_ = place.port();
}

void Broker::Spawn(const std::string& configuration, const std::string& log) {
    // These close when Spawn returns, which leaves the child with the only copies. If we kept one
    // open, its end would never show as a hangup on our side.
    Socket theirQuestions, theirNews;
    const auto pair = [](Socket& ours, Socket& theirs) {
        int ends[2];
        // Sockets of this type keep the bounds of each packet, so one recv yields one whole
        // question.
        if (socketpair(AF_UNIX, SOCK_SEQPACKET | SOCK_CLOEXEC, 0, ends) != 0)
            throw std::system_error(errno, std::generic_category());
        ours.Number = ends[0];
        // Out of the way of the numbers that they get in the child.
        theirs.Number = fcntl(ends[1], F_DUPFD_CLOEXEC, NewsSocket + 1);
        close(ends[1]);
    };
    pair(questions_, theirQuestions);
    pair(news_, theirNews);

    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    // The actions run in this order in the child. The copies made by dup2 stay open in the new
    // program, though their sources are marked to close.
    posix_spawn_file_actions_adddup2(&files, theirQuestions.Number, QuestionSocket);
    posix_spawn_file_actions_adddup2(&files, theirNews.Number, NewsSocket);
    // Closes everything above the two plugin sockets, so the broker inherits no other connection
    // or file of the server.
    posix_spawn_file_actions_addclosefrom_np(&files, NewsSocket + 1);
    posix_spawn_file_actions_addopen(&files, STDIN_FILENO, "/dev/null", O_RDONLY, 0);
    posix_spawn_file_actions_addopen(&files, STDERR_FILENO, log.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600);
    // Comes after the log is opened, so that both outputs end up in it.
    posix_spawn_file_actions_adddup2(&files, STDERR_FILENO, STDOUT_FILENO);
    // Ours are blocked, and the broker would ignore whoever tells it to end.
    posix_spawnattr_t signals;
    posix_spawnattr_init(&signals);
    sigset_t none;
    sigemptyset(&none);
    posix_spawnattr_setsigmask(&signals, &none);
    posix_spawnattr_setflags(&signals, POSIX_SPAWN_SETSIGMASK);
    // Debian keeps it off the path of ordinary users.
    const char* program = engine::FileExists("/usr/sbin/mosquitto") ? "/usr/sbin/mosquitto" : "mosquitto";
    const char* const words[] = {program, "-c", configuration.c_str(), nullptr};
    // The broker gets no environment variables from the server.
    char* const environment[] = {nullptr};
    const int error = posix_spawnp(&process_, program, &files, &signals, const_cast<char* const*>(words), environment);
    posix_spawn_file_actions_destroy(&files);
    posix_spawnattr_destroy(&signals);
    if (error != 0) throw std::system_error(error, std::generic_category(), program);
}

// Also false when nothing listens after 10,000 attempts, which are at least 20 seconds of pauses.
// Once it has succeeded, later calls return true without connecting.
bool Broker::WaitUntilListening() {
    constexpr int pauseMilliseconds = 2, attempts = 10'000;
    asio::io_context io;
    for (int attempt = 0; attempt < attempts && !listens_; ++attempt) {
        // With no events asked for, poll reports only a hangup or an error, so it serves both as
        // the pause and as the check that the broker still runs.
        pollfd ending{news_.Number, 0, 0};
        if (poll(&ending, 1, pauseMilliseconds) > 0) return false;
        std::error_code refused;
        asio::ip::tcp::socket(io).connect({asio::ip::make_address(address_), static_cast<std::uint16_t>(port_)},
                                          refused);
        listens_ = !refused;
    }
    return listens_;
}

void Broker::Attend(const Decide& decide) {
    std::string packet(LongestPacket, '\0');
    for (ssize_t size; (size = TEMP_FAILURE_RETRY(recv(questions_.Number, packet.data(), packet.size(), 0))) > 0;) {
        // A packet is one byte for the question, the user, a zero, the subject, a zero, and the
        // payload. For user "bob" and subject "room", the user starts at 1, the subject at 3 + 2 =
        // 5 and the payload at 3 + 4 + 3 = 10.
        const std::string user = packet.c_str() + 1;
        const std::string subject = packet.c_str() + user.size() + 2;
        // Cut at the received size first: the buffer may still hold the rest of a longer packet,
        // and a payload may contain zeros, so no terminator could mark its end.
        const std::string payload =
            packet.substr(0, static_cast<std::size_t>(size)).substr(user.size() + subject.size() + 3);
        const char answer = decide(static_cast<Question>(packet[0]), user, subject, payload);
        // Without the flag, a broker that has just ended would raise SIGPIPE here.
        send(questions_.Number, &answer, 1, MSG_NOSIGNAL);
    }
    hasEnded_ = true;
}

void Broker::Publish(const std::string& topic, const std::string& payload) {
    // The zero marks where the topic ends. A packet that is too long, or finds the socket's buffer
    // full, is dropped without notice to the caller.
    const std::string packet = topic + '\0' + payload;
    // Never waits: the broker may be waiting for us.
    if (packet.size() <= LongestPacket) send(news_.Number, packet.data(), packet.size(), MSG_NOSIGNAL | MSG_DONTWAIT);
}

}  // namespace server
