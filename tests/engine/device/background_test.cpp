/*
 * Exercises what happens outside the frames: UDP questions, timers on a thread of their own, and
 * background time that is passed by hand. The UDP test talks to a real socket on the loopback
 * address and runs frames until the answer is delivered. The timer test shares its counters with
 * another thread.
 */
#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <thread>

#include "engine/core/frame_loop.h"
#include "engine/device/background_timers.h"
#include "engine/device/platform.h"
#include "engine/device/udp.h"

namespace engine {
namespace {

using testing::ElementsAre;

// Polls for a minute or so and then returns without a word, so the expectations after it have to
// tell whether the condition came true.
template <class Condition>
void WaitFor(Condition condition) {
    for (int i = 0; i < 60'000 && !condition(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

// A socket on a free port of this machine that answers one packet with its letters in reverse.
struct Mirror {
    int socket = ::socket(AF_INET, SOCK_DGRAM, 0);
    std::uint16_t port = 0;
    std::thread thread;

    // Port 0 lets the system choose, and getsockname() tells which it was. The socket is bound
    // before the thread starts, so a packet that comes early waits in its queue.
    Mirror() {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        ::bind(socket, reinterpret_cast<sockaddr*>(&address), size);
        ::getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        thread = std::thread([this] {
            char packet[100];
            sockaddr_in from{};
            socklen_t length = sizeof from;
            const ssize_t count =
                ::recvfrom(socket, packet, sizeof packet, 0, reinterpret_cast<sockaddr*>(&from), &length);
            // Reverse iterators over the bytes received: "time" becomes "emit".
            const std::string answer(std::reverse_iterator(packet + count), std::reverse_iterator(packet));
            ::sendto(socket, answer.data(), answer.size(), 0, reinterpret_cast<sockaddr*>(&from), length);
        });
    }
    // The thread waits for its one packet without a time limit, so a Mirror that is never asked
    // would block here.
    ~Mirror() {
        thread.join();
        ::close(socket);
    }
};

TEST(Udp, AsksOnceAndTellsWhatWentWrong) {
    FrameLoop loop;
    const auto wait = [&](const Task<UdpAnswer>& task) {
        // The answer is never there within the call; it takes frames to arrive.
        EXPECT_FALSE(task.IsDone());
        WaitFor([&] {
            loop.RunFrame();
            return task.IsDone();
        });
        return task.Result();
    };
    Mirror mirror;
    const UdpAnswer answer = wait(AskByUdp("127.0.0.1", mirror.port, "time"));
    EXPECT_TRUE(answer.Succeeded()) << answer.error;
    EXPECT_EQ(answer.bytes, "emit");

    // The mirror has given its one answer, but its socket is still open, so the packet vanishes
    // and the time limit of 0.02 seconds ends the wait. The address was resolved, unlike the name
    // below.
    const UdpAnswer silent = wait(AskByUdp("127.0.0.1", mirror.port, "time", 0.02));
    EXPECT_TRUE(silent.resolved && !silent.Succeeded());
    const UdpAnswer unknown = wait(AskByUdp("no such name", 123, "time"));
    EXPECT_FALSE(unknown.resolved || unknown.Succeeded());
}

TEST(BackgroundTimers, TickWithoutFramesUntilStopped) {
    BackgroundTimers timers;
    std::atomic<int> ticks = 0, others = 0;
    // The handler stops the timer by the id it is given, since the variable may not be assigned
    // yet when the first tick comes. Stopping from within the handler must not deadlock.
    const int ending = timers.Start(1, [&](int id) {
        if (++ticks == 3) timers.Stop(id);
    });
    const int other = timers.Start(1, [&](int) { ++others; });
    WaitFor([&] { return ticks >= 3 && others >= 3; });
    timers.Stop(other);
    // Once Stop() has returned, no further tick may come, so the count is stable from here on.
    const int before = others;
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    EXPECT_EQ(ticks, 3);
    EXPECT_EQ(others, before);
    // Both have been stopped already; doing it again is allowed.
    timers.Stop(ending);
    timers.Stop(other);
}

TEST(Platform, BackgroundTimePassesByHand) {
    Platform platform;
    std::vector<int> ticks;
    platform.StartBackgroundTimer(1000,
                                  [&](int id) {
                                      ticks.push_back(id);
                                      if (ticks.size() == 3) platform.StopBackgroundTimer(id);
                                  },
                                  {});
    platform.PassBackgroundTime(0.9);
    EXPECT_TRUE(ticks.empty());
    // 0.9 + 1.1 = 2 seconds make two ticks of 1000 milliseconds: the rest of a step is carried
    // over. The minute after that brings one more, because the third tick stops the timer.
    platform.PassBackgroundTime(1.1);
    EXPECT_THAT(ticks, ElementsAre(1, 1));
    platform.PassBackgroundTime(60);
    EXPECT_THAT(ticks, ElementsAre(1, 1, 1));
}

}  // namespace
}  // namespace engine
