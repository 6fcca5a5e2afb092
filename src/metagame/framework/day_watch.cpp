#include "metagame/framework/day_watch.h"

#include <utility>

#include "metagame/framework/metagame_provider.h"
#include "session/client/imetagame_client.h"

namespace metagame {

DayWatch::DayWatch(const MetagameProvider& provider, std::function<void()> dayTurned)
    : provider_(provider), dayTurned_(std::move(dayTurned)), alarm_(provider.SafeClock()) {}

bool DayWatch::LookAgain() {
    // The game's clock counts whole seconds, and may be one ahead of the server's.
    constexpr std::int64_t margin = 2;
    const std::int64_t today = provider_.SafeClock().SameDayMidnight();
    const session::IMetagameClient& session = provider_.Session();
    const auto turn = [this, &session, connection = session.ConnectionNumber()] {
        // Without this connection there will be a log-in, which looks again.
        if (session.IsConnected() && session.ConnectionNumber() == connection && LookAgain()) dayTurned_();
    };
    alarm_.Set(today + foundation::SecondsPerDay + margin, turn);
    return std::exchange(today_, today).value_or(today) != today;
}

}  // namespace metagame
