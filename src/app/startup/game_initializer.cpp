/*
 * Builds the client, the request queue and the metagame initializer in this order, as each needs
 * those before it, and routes their events back into this class. What belongs to a single start
 * sits in start_, and null means that there is none; HasStarted, Wireframe and SetConnectionStatus
 * allow for that. Dispose ends the start but keeps the client, the queue and their subscriptions,
 * so that Initialize can follow. The destructor lets those go as well.
 */
#include "app/startup/game_initializer.h"

#include <utility>

#include "analytics/catalogue/analytics_wrapper.h"
#include "analytics/device_info_wrapper.h"
#include "analytics/services/observability_wrapper.h"
#include "app/startup/start.h"
#include "battle/presentation/match/time_manager.h"
#include "engine/core/frame_loop.h"
#include "foundation/logging/logger.h"
#include "foundation/storage/local_persistence_device.h"
#include "metagame/framework/login/metagame_initializer.h"
#include "metagame/framework/queue/metagame_error_handler.h"
#include "metagame/framework/queue/metagame_request_queue.h"
#include "services/accounts/account_recovery_builder.h"
#include "services/haptics/device_haptic.h"
#include "services/notifications/notifications.h"
#include "services/notifications/notifications_wrapper.h"
#include "session/client/metagame_client.h"
#include "session/dispatch/thread_dispatcher.h"

// What outlasts a restart, and how a start ends.

namespace app {
namespace {

constexpr int ConnectionTimeoutSeconds = 6;
// With this many requests waiting, the player is shown that the server is slow.
constexpr int LongQueue = 3;

}  // namespace

using analytics::AnalyticsWrapper;

GameInitializer::GameInitializer(ui::IAppDelegate& appDelegate, GameOptions options, std::string logFile)
    : appDelegate_(appDelegate), options_(std::move(options)), logFile_(std::move(logFile)) {
    battle::TimeManager::Setup(battle::TimeManager::State::Metagame, battle::TimeManager::DefaultConfig());
    InitializeTavrinClient();
    // queue_ exists only after InitializeTavrinClient, so this can't move above it.
    loginController_ = services::AccountRecoveryBuilder(*queue_).Build();
    // Passed as a function, so that the setting can be read when it is needed and not just once
    // here.
    services::DeviceHaptic::Initialize([] { return foundation::LocalPersistenceDevice::Vibration(); });
    notifications_ = std::make_unique<services::Notifications>();
}

// The order matters. Notifications come first, while the player's state is still there; Dispose
// then still uses the queue and the client, so the subscriptions and the client go after it.
GameInitializer::~GameInitializer() {
    StopBackgroundTimer();
    // The last moment at which the player's state is known.
    notifications_->OnApplicationQuit();
    services::NotificationsWrapper::InjectDeps(nullptr);
    Dispose();
    subscriptions_.clear();
    client_->ClearCallbacks();
    client_->Destroy();
}

void GameInitializer::InitializeTavrinClient() {
    session::MetagameClientBuilder builder(std::make_shared<analytics::DeviceInfoWrapper>());
    builder.Dispatcher = session::ThreadDispatcher::Default();
    builder.Config.Host = options_.Host;
    builder.Config.Port = options_.Port;
    // Without a file, the builder's own certificate name stays in force.
    if (!options_.CertificateFile.empty()) builder.TavrinConfig.CertificateName = options_.CertificateFile;
    builder.TavrinConfig.ConnectionTimeout = ConnectionTimeoutSeconds;
    client_ = builder.Build();

    session::MetagameClientStatusEventHandler& status = *client_->StatusHandler();
    // A first connection and a reconnection take the same path, and so do a failed attempt and a
    // lost connection. Only being kicked is treated apart. The handlers capture this, which is why
    // the destructor clears the subscriptions.
    const auto connected = [this](session::IMetagameClient&) { Connected().Forget(); };
    const auto lost = [this](session::IMetagameClient&, const session::NetworkError& error) { Disconnected(error); };
    subscriptions_.push_back(status.OnConnectedEvent.Subscribe(connected));
    subscriptions_.push_back(status.OnReconnectedEvent.Subscribe(connected));
    subscriptions_.push_back(status.OnFailedToConnectEvent.Subscribe(lost));
    subscriptions_.push_back(status.OnDisconnectedEvent.Subscribe(lost));
    subscriptions_.push_back(status.OnKickedEvent.Subscribe(
        [this](session::IMetagameClient&, const session::NetworkError& reason) { Kicked(reason); }));

    queue_ = std::make_unique<metagame::MetagameRequestQueue>(
        *client_, std::make_shared<session::MetagameRequestFactory>(), builder.Dispatcher);
    metagame::MetagameErrorHandler::Reactions reactions;
    reactions.ForceUpdate = [this] { ShowMessage(Message::ForcedUpdate); };
    reactions.Maintenance = [this] { ShowMessage(Message::Maintenance); };
    reactions.Retry = [this](const std::string&) { Retry(); };
    reactions.Resync = [this](const std::string&) {
        AnalyticsWrapper::MetagameResyncStatus("ForceResync");
        Resync();
    };
    queue_->SetErrorHandler(std::make_shared<metagame::MetagameErrorHandler>(*queue_, std::move(reactions)));
    subscriptions_.push_back(queue_->RequestEnqueued.Subscribe([this](int length) {
        // Every request added at or above the limit reports again: lengths 2, 3 and 4 make two
        // reports.
        if (length < LongQueue) return;
        AnalyticsWrapper::MetagameReportLongQueue(length);
        AnalyticsWrapper::MetagameResyncStatus("LongQueue");
        SetConnectionStatus(ui::ConnectionStatus::SilentResync);
    }));
    subscriptions_.push_back(queue_->RequestFinished.Subscribe([this](int length) {
        // The notice of a slow server goes only when the queue is empty, not when it falls below
        // LongQueue: it stays at 2 and 1 and clears at 0. Before the login is done, an empty queue
        // doesn't count as a good connection.
        if (length == 0 && isLoggedIn_) SetConnectionStatus(ui::ConnectionStatus::Ok);
    }));

    IMetagameFlowControl& flowControl = *this;
    metagameInitializer_ = std::make_unique<metagame::MetagameInitializer>(*client_, *queue_, safeClock_, flowControl);
}

void GameInitializer::Dispose() {
    // Lets the destructor call this whether or not a start is still there.
    if (!start_) return;
    analytics::ObservabilityWrapper::Log("<GameInitializer> Dispose");
    // Comes before the teardown, so that actions waiting in Schedule are called off before the
    // screens they may use are gone.
    start_->Life.Cancel();
    // The factory may not be there yet if the start is ended early.
    if (start_->Factory) start_->Factory->Dispose();
    queue_->ClearAllRequests();
    start_->Onboarding.reset();
    start_->Wireframe.Dispose();
    metagameInitializer_->Dispose();
    // Screens and clients may have sent something as they went.
    queue_->ClearAllRequests();
    client_->Disconnect();
    isConnecting_ = isLoggedIn_ = false;
    // Released last, because the steps above still reach into it.
    start_.reset();
}

void GameInitializer::OnBackPressed() {
    // HasStarted has to stand first, as it also guards the uses of start_ after it. The key does
    // nothing before the hub is reached, under a message, or while the tutorial locks the screen.
    if (HasStarted() && !start_->ShownMessage && !start_->Onboarding->IsScreenLocked())
        start_->Wireframe.OnBackButton();
}

bool GameInitializer::HasStarted() const {
    return start_ && start_->IsAtHub;
}

metagame::MetagameProvider& GameInitializer::Provider() const {
    return metagameInitializer_->Provider();
}

// The pointer leads into start_, so it must not be kept beyond Dispose.
ui::SceneWireframe* GameInitializer::Wireframe() const {
    return start_ ? &start_->Wireframe : nullptr;
}

// Without a start or an indicator the status is dropped, so queue events may call this at any
// time.
void GameInitializer::SetConnectionStatus(ui::ConnectionStatus status) const {
    if (!start_) return;
    if (ui::IConnectionIndicator* indicator = start_->Wireframe.ConnectionIndicator()) {
        indicator->SetConnectionStatus(status);
    }
}

// Needs a current start, since it takes that start's token. When Dispose cancels the token, the
// wait does not succeed and the action is skipped, so nothing scheduled in one start runs in the
// next.
void GameInitializer::Schedule(double seconds, std::function<void()> action) const {
    const engine::Task<> wait = engine::RealDelay(seconds, start_->Life.Token());
    wait.Then([wait, action = std::move(action)] {
        if (wait.Succeeded()) action();
    });
}

}  // namespace app
