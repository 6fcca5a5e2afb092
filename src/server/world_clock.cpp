#include "server/world_clock.h"

#include <algorithm>
#include <utility>

#include "server/document.h"

namespace server {

namespace {

constexpr const char* Place = "clock";
constexpr std::int64_t Minute = 60 * 1000;
constexpr std::int64_t Day = 24 * 60 * Minute;

}  // namespace

WorldClock::WorldClock(std::function<std::int64_t()> machine, DocumentStore& documents)
    : machine_(std::move(machine)), documents_(documents) {
    if (Document* kept = documents_.Find(Place)) time_ = kept->Read<records::WorldTime>();
}

std::int64_t WorldClock::Now() {
    const std::int64_t machine = machine_();
    // A clock that is set right may miss by some minutes the moment that the world has reached. It has caught up all the
    // same, and the world must not leap ahead by as much as the clock was behind. Less than a minute is no leap: the world
    // would only stand still for players who are online.
    const bool isNearlyThere =
        time_.ahead() > Minute && time_.latest() - machine <= std::min(10 * Minute, time_.ahead() / 2);
    if (machine >= time_.latest()) {
        time_.set_ahead(0);
    } else if (isNearlyThere || machine + time_.ahead() < time_.latest()) {
        time_.set_ahead(time_.latest() - machine);
        time_.set_ahead_since(machine);
    }
    time_.set_latest(machine + time_.ahead());
    return time_.latest();
}

void WorldClock::Settle() {
    if (time_.ahead() > 0 && machine_() - time_.ahead_since() >= Day) Trust();
}

void WorldClock::Trust() {
    time_.Clear();
}

void WorldClock::Keep() {
    documents_.Open(Place).Get<records::WorldTime>() = time_;
}

}  // namespace server
