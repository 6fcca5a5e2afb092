#pragma once

#include <condition_variable>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <thread>

namespace engine {

// Calls back again and again, each timer from a thread of its own: also while the game is in the background and runs no
// frames. What is called must not touch game objects.
class BackgroundTimers {
public:
    using Callback = std::function<void(int id)>;

    BackgroundTimers() = default;
    ~BackgroundTimers();
    BackgroundTimers(const BackgroundTimers&) = delete;
    BackgroundTimers& operator=(const BackgroundTimers&) = delete;

    // Gives the timer's id, which is never used again.
    int Start(int milliseconds, Callback tick);
    // When it returns, no call is under way any more, unless it was made from within one. Harmless for a timer that has
    // been stopped.
    void Stop(int id);

private:
    struct Timer {
        std::mutex mutex;
        std::condition_variable wake;
        bool stopped = false;
        std::thread thread;
    };

    std::mutex mutex_;
    std::map<int, std::shared_ptr<Timer>> timers_;
    int last_ = 0;
};

}  // namespace engine
