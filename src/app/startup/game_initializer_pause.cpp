#include <cmath>

#include "app/startup/game_initializer.h"
#include "app/startup/start.h"
#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "foundation/storage/local_persistence_volatile.h"
#include "session/client/imetagame_client.h"

// The game in the background: the server is not kept waiting for a player who has gone, and one who has set the clock
// meanwhile gets the server's time again.

namespace app {
namespace {

constexpr int BackgroundTickMilliseconds = 1000;
// With the tick after these the session is closed.
constexpr int BackgroundTicks = 20;
// The device's network needs a moment after it wakes.
constexpr double ReconnectAfterPause = 0.3;
// The device's clock is read in whole seconds.
constexpr double ClockTolerance = 1;

}  // namespace

void GameInitializer::HandleAppPause(bool pause) {
    StopBackgroundTimer();
    if (pause) {
        const engine::FrameLoop& loop = engine::FrameLoop::Current();
        pause_ = Pause{loop.Clock().Monotonic(), loop.UtcSeconds()};
        if (!foundation::LocalPersistenceVolatile::PreventBackgroundDisconnect()) StartBackgroundTimer();
    } else if (pause_) {
        if (start_) ReturnFromPause();
        pause_.reset();
    }
}

// The timer calls from a thread of its own. No frames run meanwhile, and it is stopped before they do.
void GameInitializer::StartBackgroundTimer() {
    const auto closeSession = [this](int) {
        if (!client_->IsConnected()) return;
        client_->ForceDisconnect();
        backgroundDisconnected_ = true;
    };
    engine::Platform& platform = engine::Device::Current().Platform();
    const auto tick = [closeSession, ticks = std::make_shared<int>(0)](int id) {
        if (++*ticks == BackgroundTicks + 1) closeSession(id);
    };
    backgroundTimer_ = platform.StartBackgroundTimer(BackgroundTickMilliseconds, tick, closeSession);
}

void GameInitializer::StopBackgroundTimer() {
    if (backgroundTimer_) engine::Device::Current().Platform().StopBackgroundTimer(*backgroundTimer_);
    backgroundTimer_.reset();
}

void GameInitializer::ReturnFromPause() {
    const bool wasClosed = backgroundDisconnected_.exchange(false);
    if (WaitsForPlayer()) return;
    // Lines that were lost while the player was away don't tell against the server.
    reconnectRetries_ = 0;
    if (HasSystemTimeChanged() && !isConnecting_) return client_->ForceDisconnect();
    if (client_->IsConnected() && !wasClosed) return;

    // A battle needs no server until its end, and goes on: nothing may keep the player from it.
    const bool inBattle = foundation::LocalPersistenceVolatile::InGameplay();
    SetConnectionStatus(inBattle ? ui::ConnectionStatus::SilentResync : ui::ConnectionStatus::BlockingResync);
    Schedule(ReconnectAfterPause, [this] {
        if (isLoggedIn_ && client_->IsConnected()) SetConnectionStatus(ui::ConnectionStatus::Ok);
        Reconnect();
    });
}

bool GameInitializer::HasSystemTimeChanged() const {
    const engine::FrameLoop& loop = engine::FrameLoop::Current();
    const double passed = loop.Clock().Monotonic() - pause_->GameTime;
    return std::abs(static_cast<double>(loop.UtcSeconds() - pause_->SystemTime) - passed) > ClockTolerance;
}

}  // namespace app
