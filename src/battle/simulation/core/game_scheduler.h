#pragma once

#include <deque>
#include <functional>
#include <limits>
#include <utility>

namespace battle {

/// Callbacks that run at the start of a tick. They are expected in the order of their ticks: one that is not due yet
/// holds back those behind it.
class GameScheduler {
public:
    void Add(int tick, std::function<void()> callback) { callbacks_.push_back({tick, std::move(callback)}); }

    void SetTick(int tick) {
        while (!callbacks_.empty() && callbacks_.front().Tick <= tick) {
            const Callback next = std::move(callbacks_.front());
            callbacks_.pop_front();
            next.Run();
        }
    }
    void RunRemainingCallbacks() { SetTick(std::numeric_limits<int>::max()); }

private:
    struct Callback {
        int Tick;
        std::function<void()> Run;
    };

    std::deque<Callback> callbacks_;
};

}  // namespace battle
