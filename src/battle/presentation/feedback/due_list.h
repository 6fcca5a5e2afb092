#pragma once

#include <cstddef>
#include <utility>
#include <vector>

namespace battle {

/// What has to be done at a moment of its own. A crowded battle has hundreds of short waits at once: here they ask for
/// no memory.
template <class T>
class DueList {
public:
    void Add(double moment, T what) { waiting_.push_back({moment, std::move(what)}); }

    /// Hands on what is due, in the order in which it was added. More may be added meanwhile.
    template <class Act>
    void Run(double now, Act act) {
        for (std::size_t i = 0; i < waiting_.size();) {
            if (waiting_[i].moment > now) {
                ++i;
                continue;
            }
            T due = std::move(waiting_[i].what);
            waiting_.erase(waiting_.begin() + static_cast<std::ptrdiff_t>(i));
            act(std::move(due));
        }
    }

private:
    struct Waiting {
        double moment;
        T what;
    };
    std::vector<Waiting> waiting_;
};

}  // namespace battle
