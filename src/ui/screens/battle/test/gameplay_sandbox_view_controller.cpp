// For developers: starts battles against enemies that no stage has.

#include "ui/components/input/smart_input_field.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/battle/screen/start_battle.h"
#include "ui/screens/battle/screens.h"
#include "ui/screens/battle/test/sandbox_matches.h"
#include "ui/screens/battle/test/standalone_simulation_view_controller.h"

namespace ui {

class GameplaySandboxView final : public CanvasView {
public:
    Ref<Button> animTest, enemyRanged, animBossTest, guildBoss, run100;
    // An enemy's figure and faction, as "zombie_neutral".
    Ref<SmartInputField> infoInput;
};
ELEMENT(GameplaySandboxView, CanvasView, animTest, enemyRanged, animBossTest, guildBoss, run100, infoInput)

class GameplaySandboxViewController final : public ViewControllerOf<GameplaySandboxView> {
public:
    GameplaySandboxViewController(GameplaySandboxView& view, UIContext& context) : ViewControllerOf(view, context) {
        view_->infoInput->Setup({.Text = "zombie_neutral"});
        // This button and the next read the same field at the moment of the click, and differ only
        // in the flag for a ranged enemy.
        OnClick(view_->animTest, [this] { return RunAgainstEntered(false); });
        OnClick(view_->enemyRanged, [this] { return RunAgainstEntered(true); });
        OnClick(view_->animBossTest, [this] { return RunMatch(SandboxMatches::Boss(Provider())); });
        OnClick(view_->guildBoss, [this] { return RunMatch(SandboxMatches::GuildBoss(Provider())); });
        OnClick(view_->run100, &GameplaySandboxViewController::Start100Sim);
    }

private:
    Task<> RunAgainstEntered(bool isRanged) {
        const std::string entered = view_->infoInput->InputText();
        // The last underscore splits the text, so a figure's name may hold underscores itself:
        // "demon_boss_neutral" gives "demon_boss" and "neutral".
        const std::size_t split = entered.rfind('_');
        if (split != std::string::npos)
            return RunMatch(
                SandboxMatches::Dummy(Provider(), entered.substr(0, split), entered.substr(split + 1), isRanged));
        Tips().ShowAlertMessageTip("sandbox_enemy_format");
        // This method is no coroutine. It hands on the task of RunMatch, or a finished one when
        // there is no battle to start.
        return DoneTask();
    }

    Task<> RunMatch(GameplaySetup setup) {
        // Lives until the coroutine ends, and so spans the whole of the loading.
        const auto busy = BeBusy();
        // The result is ignored: however the match ends, the main hub comes next. It has to be set
        // before the setup is moved away below.
        setup.OnMatchEnded = Guard([this](const MatchEnd&) { Wireframe().PresentMainHub().Forget(); });
        // The answer is not used, because StartBattle has by then gone back to the menus and
        // reported a fault itself.
        const Task<bool> started = StartBattle(*this, std::move(setup));
        co_await started;
    }

    Task<> Start100Sim() {
        const auto screen = co_await CreateStandaloneSimulationViewController(Factory(), DismissCancellationToken());
        // The simulation takes only the match out of the setup, and gets it before the screen is
        // presented.
        screen->Setup(SandboxMatches::Horde(Provider()).Match);
        co_await PresentStackFullScreen(screen);
    }
};
SCREEN(GameplaySandboxViewController, "GameplaySandboxView")

}  // namespace ui
