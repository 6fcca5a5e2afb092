/*
 * Runs one match on the battle screen, from loading to leaving. Play clears what was there,
 * prepares the texts, loads the screen and presents it; the screen calls back for the give-up
 * question, the results and the end of the match. That end either plays the same match again or
 * clears everything and raises Left. The back key goes to whichever of results, popup and screen
 * is on top.
 */
#include "app/battle/single_battle.h"

#include "battle/presentation/match/time_manager.h"
#include "battle/simulation/match/match_json.h"
#include "engine/device/files.h"
#include "engine/driver/host.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/localization/localization_manager.h"
#include "foundation/storage/local_persistence_device.h"
#include "foundation/ui/smart_text.h"
#include "ui/screens/battle/results/gameplay_results_view.h"
#include "ui/screens/battle/screen/gameplay_shooter_view_controller.h"
#include "ui/screens/battle/screen/give_up_popup.h"

namespace app {

using namespace engine;

void SingleBattle::OnCreated() {
    loader_ = std::make_unique<ui::ViewLoader>(Ui::Current().Root());
    backKey_ = Ui::Current().Keys().BackPressed().Subscribe([this] { OnBackPressed(); });
}

Task<> SingleBattle::Play(std::shared_ptr<const battle::Match> match) {
    const CancellationToken life = LifeToken();
    // Runs before the first wait, so the old battle is gone while the new one loads and Screen()
    // returns null.
    Clear();
    const Task<> texts = foundation::LocalizationManager::Initialize();
    co_await texts;
    // Without a stored language, the one that Initialize settled on stays.
    if (const std::string language = foundation::LocalPersistenceDevice::Language(); !language.empty()) {
        const Task<> chosen = foundation::LocalizationManager::SetPreferredLanguage(language);
        co_await chosen;
    }
    foundation::ConnectLabels();
    co_await Frames(1, life);

    const ui::GameplayViewController::Alone alone{[this] { return AskToGiveUp(); },
                                                  [this](const ui::BattleResults& results) { ShowResults(results); }};
    // Both kinds are handled as GameplayViewController from here on, by the cast below and by
    // Screen().
    const ui::ScreenPtr<> screen =
        HasAny(match->MatchType, battle::MatchType::Shooter)
            ? ui::ScreenPtr<>(loader_->Load<ui::GameplayShooterViewController>("GameplayView", alone))
            : ui::ScreenPtr<>(loader_->Load<ui::GameplayViewController>("GameplayView", alone));
    ui::GameplaySetup setup;
    // The screen gets a Match object of its own, while the callback below keeps the one passed in,
    // ready for another try.
    setup.Match = std::make_shared<battle::Match>(*match);
    setup.OnMatchEnded = [this, match](const ui::MatchEnd& end) {
        if (end.ChoseTryAgain) return Play(match).Forget();
        Clear();
        Left.Raise();
    };
    const Task<> loaded = screen.As<ui::GameplayViewController>()->Setup(std::move(setup));
    co_await loaded;
    // Loading may outlast this component. Throwing here keeps a late screen from being stored and
    // presented.
    life.ThrowIfCancelled();
    screen_ = screen;
    screen_->PresentOffStack().Forget();
}

ui::GameplayViewController* SingleBattle::Screen() const {
    return screen_.As<ui::GameplayViewController>().get();
}

Task<bool> SingleBattle::AskToGiveUp() {
    const CompletionSource<bool> answer;
    const auto popup = loader_->Load<ui::GenericPopupViewController>("GenericPopupView");
    // The callback shares the answer with the task returned below, which completes once the player
    // decides. It holds the popup by plain pointer, so the popup's own callback doesn't keep it
    // alive; popup_ does that.
    ui::SetupGiveUpPopup(*popup, [answer, asked = popup.Get()](bool givesUp) {
        if (asked->IsPresentedOffStack()) asked->DismissOffStack().Forget();
        answer.SetValue(givesUp);
    });
    popup->GetView().OverrideSortingOrder(ui::ViewSortingOrder::ViewSortingOffset);
    popup_ = popup;
    popup_->PresentOffStack().Forget();
    return answer.Task();
}

void SingleBattle::ShowResults(const ui::BattleResults& results) {
    auto& view = Views::Current().Create<ui::GameplayResultsView>(Ui::Current().Root());
    results_ = &view.Owner();
    // Kept so that the back key can raise the same click as a tap to continue.
    leaveResults_ = view.tapToContinue;
    view.OverrideSortingOrder(ui::ViewSortingOrder::ViewSortingOffset);
    view.Setup({}, results, ui::GetHomeTeam(results), {});
    view.tryAgainButton->SetVisible(true);
    // Both buttons report through a copy of OnMatchEnded, because the results are only a reference
    // and the tap comes later. The first round sets ChoseTryAgain, the second ChoseToMainHub's
    // counterpart, ChoseGoToMainHub.
    for (const bool again : {true, false}) {
        (again ? view.tryAgainButton : view.tapToContinue)->OnClick().Add([tell = results.OnMatchEnded, again] {
            tell({.ChoseTryAgain = again, .ChoseGoToMainHub = !again, .MatchResult = {}});
        });
    }
}

// Answers what is on top, as in the game.
void SingleBattle::OnBackPressed() {
    if (leaveResults_) return leaveResults_->OnClick().Raise();
    // popup_ still points to the popup after it is dismissed, so it counts only while it is
    // presented.
    const ui::ScreenPtr<>& top = popup_ && popup_->IsPresentedOffStack() ? popup_ : screen_;
    if (top) top->OnBackButton();
}

void SingleBattle::Clear() {
    if (results_) results_->Destroy();
    // Emptied first, so a repeated Clear stops at the check below. The local copy holds the screen
    // through its dismissal.
    const ui::ScreenPtr<> screen = std::exchange(screen_, nullptr);
    if (!screen) return;
    screen->DismissOffStack().Forget();
    // It may be the screen itself that has asked for this.
    FrameLoop::Current().Continue([screen] {});
}

SingleBattle& ShowBattle(Host& host, std::shared_ptr<const battle::Match> match) {
    // An audio manager that already exists is reused, so showing another battle adds no second
    // one.
    if (!foundation::AudioManager::Instance())
        host.Scene().AddNode("Audio").Add<foundation::AudioManager>().SetGameplayContext().Forget();
    battle::TimeManager::Setup(battle::TimeManager::State::Metagame, battle::TimeManager::DefaultConfig());
    auto& single = host.Scene().AddNode("SingleBattle").Add<SingleBattle>();
    // Detached so that the subscription outlives this function, and made before Play so that no
    // Left is missed.
    single.Left.Subscribe([&host] { host.Quit(); }).Detach();
    single.Play(std::move(match)).Forget();
    return single;
}

// Reading and parsing come before the other overload runs, so a file that fails leaves no nodes in
// the scene.
SingleBattle& ShowBattle(Host& host, const std::filesystem::path& matchFile) {
    const std::optional<std::string> text = ReadFile(matchFile);
    if (!text) throw std::runtime_error("There is no file " + matchFile.string());
    return ShowBattle(host, std::make_shared<const battle::Match>(battle::ParseMatch(*text)));
}

}  // namespace app
