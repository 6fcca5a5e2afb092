/*
 * Runs each timer as a thread that sleeps until its next due time and then calls tick. The map and
 * the thread's function share the Timer, and Stop reaches the thread through its flag and
 * condition variable.
 */
#include "engine/device/background_timers.h"

#include <algorithm>
#include <chrono>
#include <utility>

#include "engine/core/faults.h"

namespace engine {

BackgroundTimers::~BackgroundTimers() {
    while (true) {
        int id = 0;
        {
            const std::lock_guard lock(mutex_);
            if (timers_.empty()) return;
            id = timers_.begin()->first;
        }
        Stop(id);
    }
}

int BackgroundTimers::Start(int milliseconds, Callback tick) {
    const auto timer = std::make_shared<Timer>();
    // Held until the thread is stored, so that a tick that stops its own timer finds it there.
    const std::lock_guard lock(mutex_);
    const int id = ++last_;
    timers_[id] = timer;
    const auto interval = std::chrono::milliseconds(std::max(1, milliseconds));
    timer->thread = std::thread(Guarded("a timer", [timer, id, interval, tick = std::move(tick)] {
        auto next = std::chrono::steady_clock::now();
        std::unique_lock waiting(timer->mutex);
        while (true) {
            // Counted from the last due time, so a slow tick doesn't shift the later ones: 100,
            // 200, 300 ms.
            next += interval;
            if (timer->wake.wait_until(waiting, next, [&] { return timer->stopped; })) return;
            waiting.unlock();
            tick(id);
            waiting.lock();
        }
    }));
    return id;
}

void BackgroundTimers::Stop(int id) {
    std::shared_ptr<Timer> timer;
    {
        const std::lock_guard lock(mutex_);
        const auto found = timers_.find(id);
        if (found == timers_.end()) return;
        timer = std::move(found->second);
        timers_.erase(found);
    }
    {
        const std::lock_guard lock(timer->mutex);
        timer->stopped = true;
    }
    timer->wake.notify_all();
    // A thread can't join itself; its function's own share keeps the Timer alive until it ends.
    if (timer->thread.get_id() == std::this_thread::get_id())
        timer->thread.detach();
    else
        timer->thread.join();
}

}  // namespace engine
