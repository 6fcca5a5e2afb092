#include <utility>

#include "analytics/catalogue/analytics_wrapper.h"
#include "analytics/services/observability_wrapper.h"
#include "app/startup/game_initializer.h"
#include "app/startup/start.h"
#include "engine/core/log.h"
#include "foundation/async/network_utils.h"
#include "foundation/storage/local_persistence_volatile.h"
#include "metagame/framework/login/metagame_initializer.h"
#include "metagame/framework/queue/metagame_request_queue.h"
#include "session/client/imetagame_client.h"
#include "ui/framework/root/i_reward_animator.h"
#include "ui/framework/tips/i_tip_shower.h"
#include "ui/framework/tips/shown_failure.h"

// Staying logged in. Until the first log-in a lost connection is the player's to retry; from then on the game does it.

namespace app {
namespace {

// After as many attempts in a row the game starts anew.
constexpr std::int32_t MostReconnects = 5;
constexpr std::int32_t LongestReconnectPause = 8;  // seconds
// As long as a slow line may take for a log-in's three questions.
constexpr double LongestLogIn = 40;

}  // namespace

using analytics::AnalyticsWrapper;
using analytics::ObservabilityWrapper;

void GameInitializer::InitializeConnection() {
    ObservabilityWrapper::Log("<GameInitializer.Tavrin> InitializeConnection");
    metagameInitializer_->Initialize();
    client_->Connect();
    isConnecting_ = true;
}

void GameInitializer::Reconnect() {
    if (client_->IsConnected() || isConnecting_ || WaitsForPlayer()) return;
    ObservabilityWrapper::Log("<GameInitializer.Tavrin> Reconnect");
    client_->Reconnect();
    isConnecting_ = true;
}

engine::Task<> GameInitializer::Connected() {
    isConnecting_ = false;
    start_->Complete(Start::ConnectStep);
    // A server that doesn't answer is no better than one that isn't there.
    Schedule(LongestLogIn, [this, connection = client_->ConnectionNumber()] {
        const bool isSame = client_->IsConnected() && client_->ConnectionNumber() == connection;
        if (isSame && !isLoggedIn_) client_->ForceDisconnect();
    });
    const auto loading = engine::WithToken(metagameInitializer_->Load(), start_->Life.Token());
    const std::optional<session::MetagameError> error = co_await loading;
    if (error) co_return LogInFailed(*error);

    isLoggedIn_ = start_->HasLoggedIn = true;
    reconnectRetries_ = 0;
    TakeBackConnectionTrouble();
    SetConnectionStatus(ui::ConnectionStatus::Ok);
    if (std::exchange(start_->WasStepRefused, false)) {
        start_->Wireframe.RewardAnimator().TakeBack();
        if (!ui::IsFailureShown(engine::Ui::Current().Root()))
            start_->Wireframe.TipShower().ShowAlertMessageTip("connection_step_refused");
    }
    queue_->ResumeRequests();
    start_->Complete(Start::ConfigStep);
    start_->Barrier.TaskDone(Start::ConnectionTask);
}

void GameInitializer::LogInFailed(const session::MetagameError& error) {
    if (error.Code == "OXI-010") return ShowMessage(Message::ForcedUpdate);
    if (error.Code == "OXI-503") return ShowMessage(Message::Maintenance);
    if (error.Code == metagame::UnknownAccountCode) return ShowMessage(Message::UnknownAccount);
    if (error.Code == metagame::DamagedAccountCode) return ShowMessage(Message::DamagedAccount, logFile_);
    if (error.Code != metagame::UnusableLoginCode)
        engine::LogError("The server refused the log-in: {}", error.ToString());
    start_->LoginError = error;
    client_->ForceDisconnect();
}

// Another machine has the club now. Logging in again by itself, the game would only send that one away in turn.
void GameInitializer::Kicked(const session::NetworkError& reason) {
    if (reason.Error != session::PlayedElsewhere) return Disconnected({KickedCode, "Kicked"});
    isConnecting_ = isLoggedIn_ = false;
    ShowMessage(Message::PlayedElsewhere);
}

void GameInitializer::Disconnected(const session::NetworkError& error) {
    isConnecting_ = isLoggedIn_ = false;
    if (WaitsForPlayer()) return;
    if (!start_->HasLoggedIn) {
        ShowConnectionTrouble(error);
    } else if (reconnectRetries_ >= MostReconnects || error.Error == KickedCode) {
        ObservabilityWrapper::Log("<GameInitializer.Tavrin> Disconnected reconnectRetries");
        appDelegate_.RestartGame();
    } else {
        ScheduleReconnect();
    }
}

void GameInitializer::ScheduleReconnect() {
    const std::int32_t pause =
        foundation::NetworkUtils::CalculateRetryBackoff(reconnectRetries_, LongestReconnectPause);
    // Who returns from a pause doesn't wait for this. Their attempt plans its own next one.
    Schedule(pause, [this, connection = client_->ConnectionNumber()] {
        if (client_->ConnectionNumber() == connection) Reconnect();
    });
    ++reconnectRetries_;
    AnalyticsWrapper::MetagameResyncStatus("AutoReconnecting");
    SetConnectionStatus(ui::ConnectionStatus::SilentResync);
}

bool GameInitializer::SendRest() {
    if (!HasStarted() || WaitsForPlayer()) return false;
    Provider().BeforeRequest.Raise();
    if (!queue_->HasChangesUnderWay()) return false;
    queue_->SendWholeLine();
    SetConnectionStatus(ui::ConnectionStatus::Saving);
    return true;
}

// The queue sends the request again by itself.
void GameInitializer::Retry() {
    AnalyticsWrapper::MetagameResyncStatus("Retry");
    SetConnectionStatus(ui::ConnectionStatus::SilentResync);
}

void GameInitializer::Resync() {
    // A battle can't go on with caches that change under it.
    if (foundation::LocalPersistenceVolatile::InGameplay()) return ShowMessage(Message::ResyncInBattle);
    if (HasStarted()) start_->WasStepRefused = true;
    SoftResync();
}

// The log-in that follows the loss fills every cache anew.
void GameInitializer::SoftResync() {
    isLoggedIn_ = false;
    SetConnectionStatus(ui::ConnectionStatus::BlockingResync);
    client_->ForceDisconnect();
}

}  // namespace app
