#pragma once

#include <cstdint>

#include "engine/core/cancellation.h"
#include "engine/core/event.h"
#include "foundation/time/date_time.h"
#include "services/network/network_clocks.h"

namespace services {

// The time for what works without the game server: notifications, web services. It is the device's time corrected by
// what the network has told. Until that is known, and after the device's clock was set, it stands still at the last
// moment it trusted. The game's own clock is foundation::SafeClock.
class AppDateTime {
public:
    // Asks both clocks; the first answer counts.
    AppDateTime(NtpClock ntpClock, HTTPClock httpClock);
    ~AppDateTime();
    AppDateTime(const AppDateTime&) = delete;
    AppDateTime& operator=(const AppDateTime&) = delete;

    // Of the one made last; the device's time when there is none.
    static foundation::DateTime UtcNow();
    static bool Validated();
    static std::int64_t MillisecondsSince(const foundation::DateTime& moment);

    engine::Event<bool> OnValidationChanged;

private:
    void Sync();
    engine::Task<> TakeTime(engine::Task<NetworkTime> query, engine::CancellationToken token);
    void OnPause(bool paused);
    void SetValidated(bool validated);
    void SaveLastValidTime();

    NtpClock ntpClock_;
    HTTPClock httpClock_;
    foundation::DateTime::Duration serverOffset_{};
    foundation::DateTime lastValidTime_;
    bool validated_ = false;
    bool waitingClock_ = false;
    engine::CancellationSource queries_;
    engine::Subscription frame_, pause_;
    AppDateTime* outer_;
};

}  // namespace services
