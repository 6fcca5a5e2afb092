#pragma once

#include <memory>
#include <optional>
#include <string>

#include "app/quality/quality_control.h"
#include "app/startup/game_initializer.h"
#include "engine/ui/ui.h"
#include "foundation/async/task_barrier.h"
#include "session/client/metagame_error.h"
#include "ui/framework/factory/view_controller_factory.h"
#include "ui/framework/root/i_app_delegate.h"
#include "ui/framework/root/load_progress.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/screens/onboarding/onboarding_manager.h"

namespace app {

// What a server's "leave" is called among the reasons for a lost connection.
inline constexpr const char* KickedCode = "903";

// All that belongs to one start of the game, and goes at a restart.
struct GameInitializer::Start {
    // What the barrier waits for: the first log-in.
    static constexpr const char* ConnectionTask = "connection";
    // The thirds of the loading bar.
    static constexpr const char* ConnectStep = "connect_progress";
    static constexpr const char* ConfigStep = "config_progress";
    static constexpr const char* SceneStep = "scene";

    void Expect(const char* step) { Progress->AddLoadProgress(std::make_shared<ui::ZeroLoadProgress>(step)); }
    void Complete(const char* step) { Progress->AddLoadProgress(std::make_shared<ui::CompletedLoadProgress>(step)); }

    // Whatever this start waits for ends with it.
    engine::CancellationSource Life;
    engine::Task<> Texts;
    foundation::TaskBarrier Barrier;
    std::shared_ptr<ui::LoadProgressMap> Progress = std::make_shared<ui::LoadProgressMap>();
    std::unique_ptr<ui::ViewControllerFactory> Factory;  // from the log-in on
    ui::SceneWireframe Wireframe{engine::Ui::Current().Root()};
    std::unique_ptr<ui::OnboardingManager> Onboarding;  // from the log-in on
    QualityControl Quality{Wireframe.Presenter()};
    std::optional<Message> ShownMessage;
    std::string SmallPrint;
    // What the server, or this device, has said against the latest log-in.
    std::optional<session::MetagameError> LoginError;
    engine::Subscription MessageTakenAway;
    // From the first log-in on, a lost connection is the game's own business.
    bool HasLoggedIn = false;
    bool IsAtHub = false;
    // The next log-in takes back something that the player has seen happen.
    bool WasStepRefused = false;
};

}  // namespace app
