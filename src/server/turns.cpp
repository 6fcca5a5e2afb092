/*
 * Queues requests on the io_context and serves them one by one. Await adds to waiting_ and starts
 * the chain of rounds if it was idle; each TakeNext serves one and posts the next round while
 * others wait. The time that serving took is added to spent_, which decides later choices and is
 * halved every second.
 */
#include "server/turns.h"

#include <algorithm>
#include <asio/post.hpp>
#include <utility>

namespace server {

using std::chrono::seconds;
using std::chrono::steady_clock;

void Turns::Await(const std::string& address, const std::string& playerId, std::function<void()> serve) {
    waiting_.push_back({address, address + " " + playerId, std::move(serve)});
    if (waiting_.size() == 1) TakeNextSoon();
}

// After one more round of the loop, in which what has arrived meanwhile joins those who wait.
void Turns::TakeNextSoon() {
    asio::post(io_, [this] { asio::post(io_, [this] { TakeNext(); }); });
}

void Turns::TakeNext() {
    ForgetSlowly();
    // Among equals min_element takes the first, and so whoever came earlier.
    const auto next = std::ranges::min_element(
        waiting_, {}, [this](const Waiting& each) { return std::pair(TimeOf(each.Address), TimeOf(each.Player)); });
    const Waiting chosen = std::move(*next);
    waiting_.erase(next);
    // Posted before serving, so that an Await from within Serve finds either a round already under
    // way or an empty queue, and never starts a second chain.
    if (!waiting_.empty()) TakeNextSoon();
    const auto start = steady_clock::now();
    chosen.Serve();
    const std::chrono::duration<double> time = steady_clock::now() - start;
    spent_[chosen.Address] += time.count();
    spent_[chosen.Player] += time.count();
}

void Turns::ForgetSlowly() {
    const auto now = steady_clock::now();
    while (now - forgotAt_ >= seconds(1)) {
        // With nothing to halve, the idle seconds are skipped at once. Otherwise 0.8 seconds
        // become 0.4 after one second and 0.1 after three; one second is forgotten after ten
        // halvings.
        forgotAt_ = spent_.empty() ? now : forgotAt_ + seconds(1);
        for (auto& [asker, time] : spent_) time /= 2;
        std::erase_if(spent_, [](const auto& each) { return each.second < 0.001; });
    }
}

double Turns::TimeOf(const std::string& asker) const {
    const auto found = spent_.find(asker);
    return found == spent_.end() ? 0 : found->second;
}

}  // namespace server
