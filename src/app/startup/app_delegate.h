#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/game_options.h"
#include "app/remote_config/web_services.h"
#include "app/startup/app_exception_handler.h"
#include "engine/core/cancellation.h"
#include "engine/core/task.h"
#include "engine/scene/ref.h"
#include "ui/framework/root/i_app_delegate.h"

namespace engine {
class Node;
}

namespace app {

class GameInitializer;

// Opens the app and stands between it and the device: brings the device's services up, starts, restarts and ends the
// game, and passes on pauses and the back key.
class AppDelegate final : public ui::IAppDelegate {
public:
    // `logFile` is named to the player when an error closes the game.
    AppDelegate(GameOptions options, std::string logFile);
    ~AppDelegate() override;

    // Both take effect when the frame's current phase is over: whoever asks is part of what goes.
    void RestartGame() override;
    void ExitGame() override;
    std::string ServerAddress() const override;

    // Null during the first frames, and once the game is over.
    GameInitializer* Initializer() const { return initializer_.get(); }
    bool IsRestarting() const { return isRestarting_; }
    bool HasFailed() const { return hasFailed_; }

private:
    engine::Task<> Start(engine::CancellationToken token);
    void StartServices();
    static void ChooseLanguage();
    void OnPause(bool pause);
    void ReadBackKey();
    void CloseAfterError();
    void ShowErrorNotice();
    void AfterPhase(std::function<void()> action) const;

    const GameOptions options_;
    const std::string logFile_;
    AppExceptionHandler exceptions_;
    engine::Task<> texts_;
    std::optional<WebServices> webServices_;
    std::unique_ptr<GameInitializer> initializer_;
    engine::Ref<engine::Node> splash_, errorNotice_;
    std::optional<double> pausedAt_;  // seconds that no setting of the clock changes
    bool isBackPressed_ = false;
    bool isRestarting_ = false;
    bool hasFailed_ = false;
    std::vector<engine::Subscription> subscriptions_;
    engine::CancellationSource life_;
};

}  // namespace app
