/*
 * Carries a battle screen from loading to release. Creation runs Setup, which picks the rules,
 * loads a match controller, binds its events and fills the view; presenting the screen then starts
 * the match, and dismissing it releases the match. The controller is the state that the rest hangs
 * on: it is null before loading and after release, so code that can run at such times checks it
 * first. A row of matches repeats release, setup and start on the same screen, while cards,
 * controls and cameras are bound just once.
 */
#include "ui/screens/battle/screen/gameplay_view_controller.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "battle/presentation/match/gameplay_factory.h"
#include "battle/presentation/match/match_controller.h"
#include "battle/presentation/match/time_manager.h"
#include "battle/simulation/core/constants.h"
#include "engine/scene/scene.h"
#include "engine/world/world_camera.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "services/telemetry/vesko.h"
#include "ui/components/sound.h"
#include "ui/framework/factory/assembly.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/battle/screen/battle_cameras.h"
#include "ui/screens/battle/screen/gameplay_shooter_view_controller.h"
#include "ui/screens/battle/screen/start_battle.h"
#include "ui/screens/battle/screens.h"

namespace ui {

using analytics::AnalyticsWrapper;
using battle::MatchType;
using battle::TimeManager;

namespace {

// Where stages have no chapters, a match is titled by a bare number: that of its floor, or of its guild's boss.
std::string GetTitle(const GameplaySetup& setup) {
    using foundation::Localize;
    const std::string title = setup.Match->MatchTitle.value_or("");
    // A title that differs from the stage code is a text key and is localized. One that equals it
    // is a bare code: "12" becomes the text for floor 12 in a tower, the guild header in a guild
    // match, and stays "12" elsewhere.
    if (title != setup.StageConfig.StageCode()) return Localize(title);
    const MatchType type = setup.Match->MatchType;
    if (HasAny(type, MatchType::WorldTower) || IsFactionTower(type)) return Localize("floor_n", title);
    return HasAny(type, MatchType::Guild) ? Localize("header_guild") : title;
}

}  // namespace

ScreenTask<GameplayViewController> CreateGameplayViewController(ViewControllerFactory& factory, GameplaySetup setup,
                                                                CancellationToken token) {
    // Both kinds use the same view. They differ in the controller, whose own Setup is reached
    // below by a virtual call.
    const ScreenTask<> making = HasAny(setup.Match->MatchType, MatchType::Shooter)
                                    ? ScreenTask<>(factory.Create<GameplayShooterViewController>("GameplayView", token))
                                    : ScreenTask<>(factory.Create<GameplayViewController>("GameplayView", token));
    // A screen that is dropped gives its match back.
    return Finished(ScreenTask<GameplayViewController>(making.Untyped()),
                    [setup = std::move(setup), token](GameplayViewController& screen) {
                        return WithToken(screen.Setup(setup), token);
                    });
}
LIST_SCREEN(CreateGameplayViewController, "GameplayView")

GameplayViewController::GameplayViewController(GameplayView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    Construct();
}

GameplayViewController::GameplayViewController(GameplayView& view, Alone alone)
    : ViewControllerOf(view), alone_(std::move(alone)) {
    Construct();
}

// Shared by both constructors. The node made here holds the cameras and the match, and goes with
// the screen in the destructor.
void GameplayViewController::Construct() {
    world_ = &view_->Owner().Home().AddNode("Battle");
    cameras_ = &world_->Add<BattleCameras>();
    BindCards();
    BindControls();
    Listen(view_->FixedUpdateCallback, [this] {
        if (matchController_) view_->SetTimerLabel(matchController_->MatchSeconds());
    });
}

GameplayViewController::~GameplayViewController() {
    if (matchController_) {
        // The callbacks hold a plain pointer to this screen, so they are emptied before it is
        // gone, in case the match lives a little longer.
        matchController_->Callbacks = {};
        TimeManager::SetState(TimeManager::State::Metagame);
    }
    if (world_) world_->Destroy();
}

Task<> GameplayViewController::Setup(GameplaySetup setup) {
    // Stored first, because the mode checks, the names for reports and the rules all read setup_.
    setup_ = std::move(setup);
    // A lone stage becomes a list of one, so match 0 finds no following index in range and its end
    // leads to the results.
    if (setup_.AllStageConfigs.empty()) setup_.AllStageConfigs = {setup_.StageConfig};
    const MatchType mode = setup_.Match->MatchType;
    rules_ = HasContext() ? BattleRules::Of(Provider(), mode) : BattleRules::WithoutClub(mode);
    AnalyticsWrapper::MatchLoading(MatchTypeName(), MatchId(), std::to_string(setup_.Match->Seed),
                                   Remembered().StartGauntletCounter());

    // The camera has to be chosen before its angle is read, as the match is created with that
    // angle.
    cameras_->Choose(Is(MatchType::Shooter));
    const float cameraAngle = cameras_->Lens().Owner().WorldRotation().ToEuler().x;
    const auto loading = battle::GameplayFactory::CreateMatchController(setup_.Match, world_, cameraAngle);
    matchController_ = co_await loading;
    pauses_ = 0;
    // If the screen was dismissed during loading, its Release found no controller to give back.
    // The one that has just arrived must therefore be released here, before anything is bound to
    // it.
    if (DismissCancellationToken().IsCancelled()) {
        Release().Forget();
        throw TaskCancelled();
    }
    BindEvents();
    using enum TimeManager::State;
    TimeManager::SetState(Is(MatchType::Replay) ? Replay : Is(MatchType::Shooter) ? Shooter : Gameplay);
    // The device remembers the speed, which another club may have earned.
    const bool isLocked = (TimeManager::IsLabelActive("2x") && !rules_.Speed2x.IsOpen) ||
                          (TimeManager::IsLabelActive("4x") && !rules_.Speed4x.IsOpen);
    // A remembered speed that is locked for this player falls back to "1x" before StartMatch
    // lights up the buttons.
    if (isLocked) TimeManager::SetTimescaleByLabel("1x");
    SetupView();
}

void GameplayViewController::SetupView() {
    view_->Setup(cameras_->Lens(), GetTitle(setup_));
    view_->SetTimerLabel(matchController_->MatchSeconds());
    for (const auto& [id, barrier] : matchController_->BarriersVisual()) view_->tags->AddBarrierTag(barrier);

    GameplayView::ShowButton(*view_->quitButton, rules_.QuitButton);
    GameplayView::ShowButton(*view_->skipButton, rules_.SkipButton, rules_.Skip.IsOpen);
    GameplayView::ShowButton(*view_->autoPlayButton, rules_.AutoPlayButton);
    const bool isDuel = Is(MatchType::PvpArena | MatchType::Friendly | MatchType::PvpLegends);
    // Duels begin with auto play on, without touching the remembered choice, which counts again in
    // other modes.
    view_->SetAutoPlayOn(isDuel || Remembered().GameplayAutoPlayOn());

    const bool withVisitors = setup_.Match->IsVisitorsEnabled;
    // The cards shrink as the field grows. With heights of 20 without visitors and 25 with them,
    // the scale is 20 / 25 = 0.8; without visitors both heights are the same and it is 1.
    const float size =
        battle::Constants::GetFieldHeight(false).ToFloat() / battle::Constants::GetFieldHeight(withVisitors).ToFloat();
    for (Node* row : {view_->homeRoot.Get(), view_->visitorRoot.Get()}) row->SetScale({size, size, 1});
    view_->visitorRoot->SetActive(withVisitors);
    SetupCards(view_->homeHeroCards, battle::Team::Home);
    SetupCards(view_->visitorHeroCards, battle::Team::Visitor);
}

void GameplayViewController::SetupCards(GameplayView::Cards& cards, battle::Team team) {
    const auto& deck = team == battle::Team::Home ? setup_.Match->HomeHeroes : setup_.Match->VisitorHeroes;
    const auto& visuals = matchController_->HeroesVisual();
    for (std::size_t slot = 0; slot < cards.size(); ++slot) {
        // Hidden first, so that a slot which is empty in this match, or whose hero has no figure
        // on the field, does not keep the card of the previous match.
        cards[slot]->Hide();
        if (!deck || slot >= deck->size() || !(*deck)[slot]) continue;
        const battle::MatchHero& hero = *(*deck)[slot];
        // The team is compared as well as the key, since the same hero can stand on both sides.
        const auto found = std::ranges::find_if(visuals, [&](const auto& visual) {
            return visual.second->Team() == team && visual.second->Key() == hero.HeroKey;
        });
        if (found != visuals.end()) cards[slot]->Setup(found->first, hero, found->second);
    }
}

void GameplayViewController::PresentImplementation() {
    if (!matchController_) return Close();
    if (HasContext()) Wireframe().TapFeedback().SetExceptionRect(&view_->fieldArea->Box());
    StartMatch();
}

// Used for the first match and for each later one of a row; Setup must have finished, since the
// controller is used without a check. The duration is cleared before the clock starts, and the
// clock starts just before the match does.
void GameplayViewController::StartMatch() {
    cameras_->Show(view_->Box(), setup_.Match->IsVisitorsEnabled);
    cameras_->Moves().DoIntroAnimation();
    view_->backgroundView->Setup(cameras_->Moves());
    PlaySound(foundation::EVENTS::PLAY_SFX_MATCH_START);
    UpdateTimeScaleButtonsState();
    matchDuration_ = 0;
    HandleStatusChanged(true);
    matchController_->StartMatch();

    AnalyticsWrapper::MatchStart(MatchTypeName(), MatchId(), "", Remembered().StartGauntletCounter(),
                                 matchController_->GetHomeBarrierHP(), matchController_->GetVisitorBarrierHP());
    if (HasContext() && setup_.Match->MatchType == MatchType::Campaign &&
        Provider().PlayerCache().CampaignStageId() == 7)
        AnalyticsWrapper::AttributionStartMatch7();
}

void GameplayViewController::DismissImplementation() {
    if (cameras_) cameras_->Hide();
    // Stands before the early return, because the match has to be released even when there are no
    // menus to go back to.
    Release().Forget();
    // When the game restarts, the rest goes by itself.
    if (!HasContext() || LifeToken().IsCancelled() || Wireframe().DisposeCancellationToken().IsCancelled()) return;
    Wireframe().TapFeedback().SetExceptionRect(nullptr);
    ReturnToMenus(Context());
}

Task<> GameplayViewController::Release() {
    // Emptying the member first makes IsPlaying false at once and turns a second call into a
    // finished task, so dismissal and PlayNewMatch can both call this.
    const Ref<battle::MatchController> match = std::exchange(matchController_, nullptr);
    if (!match) return DoneTask();
    match->Callbacks = {};
    if (view_) view_->Release();
    TimeManager::SetState(TimeManager::State::Metagame);
    const Task<> released = match->ReleaseMatch();
    // The match's node is destroyed only when the release has finished. The callback keeps its own
    // reference, as the member is already empty, and checks it once more before use.
    released.Then([match] {
        if (match) match->Owner().Destroy();
    });
    return released;
}

void GameplayViewController::FocusIn() {
    services::Vesko::StartMarker("GameplayView");
}

void GameplayViewController::FocusOut(bool) {
    services::Vesko::StopMarker("GameplayView");
    services::SendVeskoBenchmark();
}

// True if the match type shares at least one bit with the argument, so several modes can be asked
// for at once, joined with |.
bool GameplayViewController::Is(MatchType bits) const {
    return HasAny(setup_.Match->MatchType, bits);
}

BattleCameras& GameplayViewController::Cameras() const {
    return *cameras_;
}

bool GameplayViewController::IsPlaying() const {
    return matchController_ && !matchController_->HasMatchEnded();
}

std::string GameplayViewController::MatchTypeName() const {
    return base::ToText(setup_.Match->MatchType);
}

std::string GameplayViewController::MatchId() const {
    return setup_.Match->MatchId.value_or("");
}

// Without a context the settings live in the screen's own store, so callers can read and write
// them without asking which case they are in.
foundation::LocalPersistencePlayer& GameplayViewController::Remembered() {
    return HasContext() ? Provider().LocalPersistence() : withoutClub_;
}

}  // namespace ui
