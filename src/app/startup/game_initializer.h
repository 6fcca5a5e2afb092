#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/game_options.h"
#include "engine/core/cancellation.h"
#include "engine/core/task.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/metagame_provider.h"

namespace metagame {
class MetagameInitializer;
class MetagameRequestQueue;
}  // namespace metagame
namespace services {
class ILoginController;
class Notifications;
}  // namespace services
namespace session {
struct MetagameError;
struct NetworkError;
}  // namespace session
namespace ui {
class IAppDelegate;
class SceneWireframe;
enum class ConnectionStatus;
}  // namespace ui

namespace app {

// Takes the game from the loading screen to the hub, and keeps it logged in from then on. One serves for the life of
// the app: the session, the line of requests and the caches outlast a restart, the screens don't.
class GameInitializer final : private metagame::IMetagameFlowControl {
public:
    // `logFile` is named to the player when only the log knows what is wrong.
    GameInitializer(ui::IAppDelegate& appDelegate, GameOptions options, std::string logFile);
    ~GameInitializer() override;

    // Begins a start: puts the loading screen up and connects; the rest follows by itself.
    void Initialize();
    // Ends the present start with all that it waits for.
    void Dispose();

    // The game is about to end: sends what the server doesn't know yet, and tells the player. False when that is nothing.
    bool SendRest();

    void HandleAppPause(bool pause);
    void OnBackPressed();

    // Whether this start has come to the hub.
    bool HasStarted() const;
    bool IsLoggedIn() const { return isLoggedIn_; }
    metagame::MetagameProvider& Provider() const;
    metagame::MetagameRequestQueue& Queue() const { return *queue_; }
    session::IMetagameClient& Session() const { return *client_; }
    // Null between two starts.
    ui::SceneWireframe* Wireframe() const;

private:
    struct Start;
    // What stops the game until the player has pressed its button.
    enum class Message {
        // Trouble with the connection. The next log-in ends it.
        ConnectionError,
        WrongCertificate,
        LoginFailed,
        LoginRefused,
        DiskFull,
        // Only the player can say how it goes on.
        ForcedUpdate,
        Maintenance,
        ResyncInBattle,
        PlayedElsewhere,
        UnknownAccount,
        DamagedAccount,
    };

    // game_initializer.cpp
    void InitializeTavrinClient();
    void SetConnectionStatus(ui::ConnectionStatus status) const;
    // After that much real time, unless this start is over by then.
    void Schedule(double seconds, std::function<void()> action) const;

    // game_initializer_start.cpp
    void SafeInitialize();
    engine::Task<> LoadLanguage(engine::CancellationToken token) const;
    engine::Task<> StartGame(engine::CancellationToken token);
    bool WantsIntroMotion() const;
    engine::Task<> StartWithMainHub(engine::CancellationToken token);
    engine::Task<> RecoverClub(engine::CancellationToken token);
    void SendPostLoadAnalytics() const;

    // game_initializer_connection.cpp
    void InitializeConnection();
    void Reconnect();
    engine::Task<> Connected();
    void LogInFailed(const session::MetagameError& error);
    void Disconnected(const session::NetworkError& error);
    void Kicked(const session::NetworkError& reason);
    void ScheduleReconnect();
    void Retry();
    void Resync() override;
    void SoftResync();

    // game_initializer_messages.cpp
    void ShowMessage(Message message, const std::string& smallPrint = {});
    void ShowMessageAgain();
    void ShowConnectionTrouble(const session::NetworkError& error);
    void TakeBackConnectionTrouble();
    bool WaitsForPlayer() const;
    void AnswerMessage(Message message);
    void LeaveClub(bool toRecoverAnother);

    // game_initializer_pause.cpp
    void StartBackgroundTimer();
    void StopBackgroundTimer();
    void ReturnFromPause();
    bool HasSystemTimeChanged() const;

    ui::IAppDelegate& appDelegate_;
    const GameOptions options_;
    const std::string logFile_;
    foundation::SafeClock safeClock_;
    std::unique_ptr<session::IMetagameClient> client_;
    std::unique_ptr<metagame::MetagameRequestQueue> queue_;
    std::unique_ptr<metagame::MetagameInitializer> metagameInitializer_;
    std::unique_ptr<services::ILoginController> loginController_;
    std::unique_ptr<services::Notifications> notifications_;
    std::vector<engine::Subscription> subscriptions_;
    std::unique_ptr<Start> start_;

    bool isConnecting_ = false;
    bool isLoggedIn_ = false;
    std::int32_t reconnectRetries_ = 0;  // since the last log-in or pause
    bool wantsToRecover_ = false;        // the next start leads to the account's settings

    // When the game went to the background, by the clock that nobody can set and by the device's own.
    struct Pause {
        double GameTime;
        std::int64_t SystemTime;
    };
    std::optional<Pause> pause_;
    std::optional<int> backgroundTimer_;
    std::atomic<bool> backgroundDisconnected_ = false;
};

}  // namespace app
