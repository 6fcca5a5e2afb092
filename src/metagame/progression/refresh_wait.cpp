#include "metagame/progression/refresh_wait.h"

#include "engine/core/frame_loop.h"
#include "engine/core/random.h"
#include "foundation/time/safe_clock.h"

namespace metagame {

namespace {

engine::Task<> CallWhen(std::function<bool()> condition, std::function<void()> action,
                        engine::CancellationToken token) {
    auto wait = engine::Until(std::move(condition), std::move(token));
    co_await wait;
    action();
}

}  // namespace

void RefreshWait::Reset() {
    refreshAt_.reset();
    wait_.Cancel();
    wait_ = {};
}

void RefreshWait::Add(std::int64_t unixTime) {
    if (!refreshAt_ || unixTime < *refreshAt_) refreshAt_ = unixTime + engine::Chance().Whole(5, 30);
}

void RefreshWait::Run(std::function<void()> action) {
    if (!refreshAt_) return;
    if (clock_.Now() >= *refreshAt_) return action();
    const std::int64_t time = *refreshAt_ + (fires_ == Fires::After ? 1 : 0);
    CallWhen([&clock = clock_, time] { return clock.Now() >= time; }, std::move(action), wait_.Token()).Forget();
}

}  // namespace metagame
