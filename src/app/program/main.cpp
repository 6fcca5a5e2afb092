#include <csignal>
#include <cstdlib>
#include <iostream>
#include <optional>

#include "app/battle/single_battle.h"
#include "app/gallery/gallery.h"
#include "app/game.h"
#include "app/program/command_line.h"
#include "app/program/heap.h"
#include "app/program/local_server.h"
#include "app/program/login_only.h"
#include "app/program/only_copy.h"
#include "app/program/reports.h"
#include "app/script/player_commands.h"
#include "app/script/shared_clock.h"
#include "app/startup/log_file.h"
#include "app/startup/server_name.h"
#include "engine/assets/assets.h"
#include "engine/core/terminal.h"
#include "engine/driver/host.h"
#include "engine/driver/script.h"
#include "foundation/app/build_info.h"
#include "foundation/storage/environment.h"
#include "foundation/storage/local_persistence_volatile.h"
#include "metagame/framework/player/vesko_config.h"
#include "services/quality/quality_listeners.h"
#include "services/telemetry/vesko.h"

namespace app {
namespace {

// When a headset is switched off, the sound server may take the game's sound elsewhere. OpenAL learns that from a file
// only. Who names one of their own keeps it.
void LetSoundMove() {
    setenv("ALSOFT_CONF", (engine::Assets::DefaultRoots().front() / "openal/alsoft.conf").c_str(), 0);
}

// Whoever closes the terminal ends the game as SIGTERM does: what was done last is still sent. After nohup it goes on.
void EndWithTerminal() {
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
}

engine::HostOptions HostFor(const CommandLine& line) {
    const bool takesPictures = !line.Script.empty() && engine::ScriptTakesPictures(line.Script);
    return {.screen = line.Size,
            .headless = line.Headless,
            .graphics = !line.Headless || takesPictures,
            .picturesOnly = line.Headless};
}

// Until the script is over, or the player has had enough. False when the script fails.
bool RunFrames(engine::Host& host, const CommandLine& line, Game* game = nullptr) {
    const auto addCommands = [&](engine::Script& script, engine::Driver& driver) {
        if (game) AddPlayerCommands(script, host, driver, [game]() -> Game& { return *game; });
    };
    if (!line.Script.empty()) return engine::RunScript(host, line.Script, std::cout, addCommands);
    if (!line.Headless) host.Run();
    return true;
}

// The gallery or a single battle, which need no club. The game may run beside them: what they change in its settings is
// for themselves.
bool Show(const CommandLine& line) {
    engine::Host host(HostFor(line));
    host.Device().Settings().LeaveFile();
    const auto reports = StartReports(line.Game.AnalyticsLog);
    services::QualityListenerFrameRate frameRate;
    services::QualityListenerEngineQuality engineQuality;
    services::QualityDataConfig::AddListener(frameRate);
    services::QualityDataConfig::AddListener(engineQuality);
    foundation::LocalPersistenceVolatile::SetInGameplay(!line.Gallery);
    services::QualityDataConfig::StartQualitySystem(std::nullopt);
    if (line.Gallery) {
        host.FollowEdits();
        ShowGallery(host.Views(), host.Ui());
        return RunFrames(host, line);
    }
    ShowBattle(host, line.Battle);
    services::Vesko::Configure({});
    services::Vesko::StartMarker("GameplayView");
    const bool succeeded = RunFrames(host, line);
    services::SendVeskoBenchmark();
    return succeeded;
}

bool Play(const CommandLine& line) {
    engine::Host host(HostFor(line));
    // A player is told what goes wrong; the rest stands in game.log.
    if (!line.Headless) engine::SetTerminalThreshold(engine::LogLevel::Warning);
    const std::shared_ptr<LogFile> log = LogFile::Open();
    std::optional<LocalServer> server;
    try {
        if (line.PlaysOnOwnServer()) server.emplace(line.Headless).LetOwnerIn();
    } catch (const std::exception& error) {
        engine::LogError("{}", error.what());
        return false;
    }
    std::optional<SharedClock> clock;
    if (!line.ClockFile.empty()) clock.emplace(host.Loop(), line.ClockFile);
    Game game(host, server ? server->Serve(line.Game) : line.Game);
    if (const auto* build = foundation::BuildInfo::Data(); build && !build->IsRetail) host.FollowEdits();
    if (line.Crash != ForceCrashBehaviour::CrashType::None) {
        host.Scene().AddNode("Crash").Add<ForceCrashBehaviour>().ForceCrash(line.Crash);
    }
    const bool succeeded = RunFrames(host, line, &game);
    game.Finish();
    return succeeded && !game.HasFailed();
}

bool Run(const CommandLine& line) {
    if (line.Gallery || !line.Battle.empty()) return Show(line);

    // A headless game has a folder of its own, which is still to be made.
    std::string folder;
    std::optional<OnlyCopy> onlyCopy;
    if (!line.Headless || line.LoginOnly) onlyCopy.emplace(folder = engine::DesktopFolders().persistent);
    if (!line.PlaysOnOwnServer()) {
        foundation::Addresses::SetEnvironment({NameOfServer(line.Game, folder), line.Game.Port, ""});
    }
    if (!line.LoginOnly) return Play(line);
    LogInOnly(line.Game);
    return true;
}

}  // namespace
}  // namespace app

int main(int count, char** words) {
    app::EndWithTerminal();
    // No other thread may read the environment meanwhile.
    app::LetSoundMove();
    app::PrepareHeap();
    try {
        const auto line = app::CommandLine::Read(count, words);
        if (const int* exitCode = std::get_if<int>(&line)) return *exitCode;
        return app::Run(std::get<app::CommandLine>(line)) ? 0 : 1;
    } catch (const std::exception& error) {
        std::cerr << "game: " << error.what() << "\n";
        return 1;
    }
}
