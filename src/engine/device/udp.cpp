/*
 * Sends one datagram and waits for the reply with blocking calls, on a detached thread for each
 * question. That thread fills an Exchange shared with the waiting task and then sets its flag; the
 * task checks the flag from the frame loop and moves the answer out. Failures travel as text in
 * the answer.
 */
#include "engine/device/udp.h"

#include <netdb.h>
#include <sys/socket.h>
#include <sys/time.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <memory>
#include <system_error>
#include <thread>

#include "engine/core/frame_loop.h"

namespace engine {
namespace {

constexpr std::size_t LargestPacket = 65'535;

std::string LastError() {
    return std::generic_category().message(errno);
}

void SendAndReceive(int socket, const std::string& packet, UdpAnswer& answer) {
    if (::send(socket, packet.data(), packet.size(), MSG_NOSIGNAL) < 0) {
        answer.error = LastError();
        return;
    }
    answer.bytes.resize(LargestPacket);
    const ssize_t count = ::recv(socket, answer.bytes.data(), answer.bytes.size(), 0);
    // EAGAIN is how recv tells that the time set by SO_RCVTIMEO has run out.
    if (count < 0) answer.error = errno == EAGAIN ? "No answer in time" : LastError();
    answer.bytes.resize(static_cast<std::size_t>(std::max<ssize_t>(count, 0)));
}

UdpAnswer Ask(const std::string& host, std::uint16_t port, const std::string& packet, double timeout) {
    UdpAnswer answer;
    addrinfo wanted{};
    wanted.ai_socktype = SOCK_DGRAM;
    addrinfo* found = nullptr;
    if (const int error = ::getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &found)) {
        answer.error = ::gai_strerror(error);
        return answer;
    }
    const std::unique_ptr<addrinfo, decltype(&::freeaddrinfo)> addresses(found, &::freeaddrinfo);
    // Stays true if a later step fails, so a caller can tell a name without an address from a host
    // that is silent.
    answer.resolved = true;
    const int socket = ::socket(found->ai_family, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    // Connected, it hears nobody else.
    if (socket < 0 || ::connect(socket, found->ai_addr, found->ai_addrlen) != 0) {
        answer.error = LastError();
    } else {
        // A limit of zero would mean waiting without end, hence the lower bound. 2.5 s become
        // 2500000 microseconds, then 2 s and 500000 microseconds. Looking up the name is not
        // covered by it.
        const auto microseconds = static_cast<std::int64_t>(std::clamp(timeout, 0.001, 3600.0) * 1e6);
        const timeval limit{microseconds / 1'000'000, microseconds % 1'000'000};
        ::setsockopt(socket, SOL_SOCKET, SO_RCVTIMEO, &limit, sizeof limit);
        SendAndReceive(socket, packet, answer);
    }
    if (socket >= 0) ::close(socket);
    return answer;
}

struct Exchange {
    UdpAnswer answer;
    std::atomic<bool> done = false;  // from then on the answer belongs to the main thread
};

}  // namespace

Task<UdpAnswer> AskByUdp(std::string host, std::uint16_t port, std::string packet, double timeout,
                         CancellationToken token) {
    token.ThrowIfCancelled();
    const auto exchange = std::make_shared<Exchange>();
    // A thread of its own, since looking up a name may take longer than any worker should be busy. Nobody waits for it
    // when the game ends.
    std::thread([exchange, host = std::move(host), port, packet = std::move(packet), timeout] {
        exchange->answer = Ask(host, port, packet, timeout);
        // Set after the answer is complete, as the flag is what lets the main thread read it.
        exchange->done = true;
    }).detach();
    const FrameLoop& loop = FrameLoop::Current();
    // The frame must have changed as well, so even a quick answer doesn't arrive within the call.
    Task<> finished = Until([exchange, &loop, frame = loop.Frame()] { return loop.Frame() != frame && exchange->done; },
                            std::move(token));
    co_await finished;
    co_return std::move(exchange->answer);
}

}  // namespace engine
