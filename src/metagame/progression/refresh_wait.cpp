/*
 * Turns added moments into one delayed callback; Add comes before Run, which does nothing without
 * a moment.
 */
#include "metagame/progression/refresh_wait.h"

#include <utility>

#include "engine/core/random.h"

namespace metagame {

void RefreshWait::Reset() {
    refreshAt_.reset();
    alarm_.Stop();
}

void RefreshWait::Add(std::int64_t unixTime) {
    if (!refreshAt_ || unixTime < *refreshAt_) refreshAt_ = unixTime + engine::Chance().Whole(5, 30);
}

void RefreshWait::Run(std::function<void()> action) {
    if (!refreshAt_) return;
    // A moment already reached needs no alarm, so the action runs inside this call.
    if (clock_.Now() >= *refreshAt_) return action();
    alarm_.Set(*refreshAt_ + (fires_ == Fires::After ? 1 : 0), std::move(action));
}

}  // namespace metagame
