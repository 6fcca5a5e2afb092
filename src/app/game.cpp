/*
 * Builds the game on a host, answers questions about its state and takes it down again. The
 * constructor makes Parts, which sets up logging, dispatching and audio and ends with the
 * AppDelegate. Game's methods then ask that delegate, or the initializer it holds, which may be
 * absent: HasStarted and IsLoggedIn are false then, while the accessors throw.
 */
#include "app/game.h"

#include <stdexcept>

#include "analytics/app_info.h"
#include "analytics/pipeline/analytics.h"
#include "analytics/pipeline/local_gravo_binding.h"
#include "app/startup/app_delegate.h"
#include "app/startup/game_initializer.h"
#include "app/startup/log_file.h"
#include "app/startup/warm_up.h"
#include "engine/core/log.h"
#include "engine/driver/host.h"
#include "engine/ui/strings.h"
#include "foundation/app/build_info.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/localization/localization_manager.h"
#include "foundation/logging/logger.h"
#include "foundation/storage/local_persistence_volatile.h"
#include "foundation/ui/smart_text.h"
#include "services/quality/quality_data_config.h"
#include "services/telemetry/vesko.h"
#include "session/dispatch/thread_dispatcher.h"

namespace app {

// In the order in which one needs the other.
struct Game::Parts {
    // Members are made in the order of their declaration below, not of this list. So Log, which
    // has its initializer there, is open before Reports is made and before the body asks for its
    // path.
    Parts(engine::Host& host, const GameOptions& options)
        : Host(host),
          Reports(std::make_unique<analytics::LocalGravoBinding>(options.AnalyticsLog)),
          Dispatching(session::ThreadDispatcher::Default()->DrainEachFrame(host.Loop())),
          Audio(&host.Scene().AddNode("Audio")) {
        foundation::LogUtils::GetLogger();
        foundation::BuildInfo::Initialize();
        foundation::ConnectLabels();
        // Nothing here waits for the warm-up; it goes on beside the rest of the start.
        WarmUp(host.Views()).Forget();
        Audio->Add<foundation::AudioManager>();
        Delegate = std::make_unique<AppDelegate>(options, Log->Path());
    }

    ~Parts() {
        // Members end only after this body. Without the reset the delegate would outlive the
        // clearing below and could still use, or fill again, what has just been cleared.
        Delegate.reset();
        // The node was added to the host's scene, and the host goes on after the game, so it is
        // taken out by hand.
        if (Audio) Audio->Destroy();
        // What the layers below keep for a run of the app.
        analytics::AppInfo::Forget();
        services::QualityDataConfig::Forget();
        services::Vesko::Forget();
        foundation::LocalPersistenceVolatile::Clear();
        foundation::LocalizationManager::Reset();
        engine::SetStringLookup(nullptr);
    }

    GameInitializer& Initializer() const {
        if (!Delegate->Initializer()) throw std::logic_error("The game is not running");
        return *Delegate->Initializer();
    }

    engine::Host& Host;
    std::shared_ptr<LogFile> Log = LogFile::Open();
    foundation::Singletons Singletons;
    analytics::Analytics Reports;
    engine::Subscription Dispatching;
    engine::Ref<engine::Node> Audio;
    std::unique_ptr<AppDelegate> Delegate;
};

Game::Game(engine::Host& host, GameOptions options) : parts_(std::make_unique<Parts>(host, options)) {}

Game::~Game() = default;

bool Game::HasStarted() const {
    const AppDelegate& delegate = *parts_->Delegate;
    // While a restart is under way the answer is false, even if an initializer is there and says
    // that it has started.
    return delegate.Initializer() && !delegate.IsRestarting() && delegate.Initializer()->HasStarted();
}

bool Game::IsLoggedIn() const {
    // The delegate is asked first because Parts::Initializer throws when there is none.
    return parts_->Delegate->Initializer() && parts_->Initializer().IsLoggedIn();
}

bool Game::HasFailed() const {
    return parts_->Delegate->HasFailed();
}

void Game::Finish() {
    constexpr double patience = 10;
    const engine::FrameLoop& loop = parts_->Host.Loop();
    // The frame runs as the loop's last step, so SendRest is asked before it: with nothing left to
    // send, no frame runs at all. The warning below is reached only when RealTime has moved on by
    // 10 and something is still open.
    for (const double end = loop.RealTime() + patience; loop.RealTime() < end; parts_->Host.RunFrame()) {
        // A failed game counts as one without an initializer, so closing it doesn't wait.
        GameInitializer* const initializer = HasFailed() ? nullptr : parts_->Delegate->Initializer();
        if (!initializer || !initializer->SendRest()) return;
    }
    engine::LogWarning("The game ends before the server has answered everything.");
}

void Game::Restart() {
    parts_->Delegate->RestartGame();
}

metagame::MetagameProvider& Game::Provider() const {
    return parts_->Initializer().Provider();
}

metagame::MetagameRequestQueue& Game::Queue() const {
    return parts_->Initializer().Queue();
}

session::IMetagameClient& Game::Session() const {
    return parts_->Initializer().Session();
}

ui::SceneWireframe& Game::Screens() const {
    return *parts_->Initializer().Wireframe();
}

}  // namespace app
