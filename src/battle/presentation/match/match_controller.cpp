/*
 * Runs a battle's simulation and shows it with a delay. LoadMatch readies the scene, simulation,
 * snapshots and visuals; after StartMatch each fixed step advances the simulation and records a
 * snapshot, and each frame picks a snapshot, delivers its events and brings the visuals into line
 * with it. Inputs go straight to the simulation, so they act on a newer tick than the one on
 * screen. Loading and releasing can overlap, which is why release_ hands out tokens that end when
 * a battle is replaced or released.
 */
#include "battle/presentation/match/match_controller.h"

#include "battle/components/heroes/hero_component.h"
#include "battle/presentation/feedback/vq_feedback_controller.h"
#include "battle/presentation/field/battle_scenes.h"
#include "battle/presentation/field/map_initializer.h"
#include "battle/presentation/match/match_debugging.h"
#include "battle/presentation/match/snapshot_manager.h"
#include "battle/presentation/visuals/animation_constants.h"
#include "battle/presentation/visuals/visual_model.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/data/simulation_data.h"
#include "battle/simulation/events/match_events.h"
#include "engine/core/frame_loop.h"
#include "engine/core/numbers.h"

namespace battle {
namespace {

using engine::FrameLoop;

/// How far the picture stays behind the newest tick, in milliseconds. A shooter run answers the player's finger at
/// once.
constexpr int RenderLatency = 300;
constexpr int ShooterRenderLatency = 100;

// A record without a visual is passed over, and a visual without a record is left as it was.
template <class Visuals, class Records>
void SyncAll(const Visuals& visuals, const Records& records, const Snapshot& snapshot, const IQuerySnapshot& query,
             float alpha, bool isLastSync) {
    for (const auto& record : records) {
        const auto visual = visuals.find(record.Id);
        if (visual != visuals.end()) visual->second->Sync(record, snapshot, query, alpha, isLastSync);
    }
}

template <class Visuals>
auto Find(const Visuals& visuals, int16_t id) {
    const auto found = visuals.find(id);
    return found == visuals.end() ? nullptr : found->second;
}

}  // namespace

// The source exists from the start, so a token asked for before the first load is already valid,
// and that load keeps it. Once released, the controller doesn't get a new source, and its tokens
// come cancelled.
MatchController::MatchController() : release_(std::in_place) {}
MatchController::~MatchController() = default;

engine::Task<> MatchController::LoadMatch(std::shared_ptr<SimulationData> simulationData, std::string sceneId,
                                          float cameraAngle) {
    // What still goes on of an earlier battle ends with it, its loading included.
    if (std::exchange(isUsed_, true) && release_) release_.emplace();
    // Taken after the source may have been replaced, so it belongs to this load. A later load
    // replaces the source again, and this one then stops at its next check.
    const engine::CancellationToken token = ReleaseCancellationToken();
    CleanUp();
    state_ = MatchState::None;
    cameraAngle_ = cameraAngle;
    // A scene is kept when the next battle has the same id; its map is merely set up again.
    if (!scene_ || sceneId_ != sceneId) {
        if (scene_) {
            engine::Task<> gone = BattleScenes::Unload(scene_);
            co_await gone;
            // Another load or a release may have begun during the wait, and going on would put a
            // second scene into scene_.
            token.ThrowIfCancelled();
        }
        engine::Task<engine::Ref<engine::Node>> load = BattleScenes::Load(sceneId, &Owner(), token);
        scene_ = co_await load;
        sceneId_ = std::move(sceneId);
    }
    data_ = std::move(simulationData);
    // Ticks begin anew with each simulation, so an entry from the last battle could swallow a
    // first ultimate in this one.
    ultimateTicks_.clear();
    debugging_ = std::make_unique<MatchDebugging>();
    simulation_ = std::make_unique<GameSimulation>(data_, debugging_->Manager());
    presentEvents_ = std::make_shared<EventBus>();

    const float step = 1.0f / Constants::TicksPerSec.ToFloat();
    // Saved only when nothing is saved yet. A second load without a release would otherwise take
    // the first battle's step for the former one.
    if (!formerFixedStep_) formerFixedStep_ = FrameLoop::Current().FixedStep();
    FrameLoop::Current().SetFixedStep(step);
    const SimulationContext& context = simulation_->Context();
    snapshots_ = std::make_shared<SnapshotManager>(
        std::make_unique<SimulationSnapshotTaker>(context), static_cast<int>(context.Barriers().size()), step,
        1.0f / 60, data_->SimulationType == SimulationType::Shooter ? ShooterRenderLatency : RenderLatency);
    snapshotTick_ = 0;
    shooterDisplacement_ = 0;
    BindEvents();

    if (engine::Node* const map = scene_ ? scene_->FindByTag(IMapInitializer::Tag) : nullptr)
        map_ = map->Get<IMapInitializer>();
    if (map_) map_->Setup(*data_);
    engine::Task<> visuals = InstantiateVisuals();
    co_await visuals;
}

engine::Task<> MatchController::ReleaseMatch() {
    // First, so that nothing that still loads arrives after the cleaning.
    release_.reset();
    CleanUp();
    if (formerFixedStep_) FrameLoop::Current().SetFixedStep(*std::exchange(formerFixedStep_, {}));
    // Emptied before the wait, so nothing that runs meanwhile takes the dying scene for a usable
    // one.
    const engine::Ref<engine::Node> scene = std::exchange(scene_, nullptr);
    if (scene) {
        engine::Task<> gone = BattleScenes::Unload(scene);
        co_await gone;
    }
}

// Restores the step as ReleaseMatch does, but needn't unload the scene, which hangs below this
// controller's node.
void MatchController::OnDestroyed() {
    release_.reset();
    CleanUp();
    if (formerFixedStep_) FrameLoop::Current().SetFixedStep(*std::exchange(formerFixedStep_, {}));
}

engine::CancellationToken MatchController::ReleaseCancellationToken() const {
    return release_ ? release_->Token() : engine::CancellationToken::Cancelled();
}

bool MatchController::HasLeft() const {
    return !release_ || Owner().IsDying();
}

bool MatchController::IsRunning() const {
    return state_ == MatchState::Running && snapshots_ && !HasLeft();
}

void MatchController::StartMatch() {
    state_ = MatchState::Running;
    SetEnabled(true);
}

void MatchController::PauseMatch() {
    state_ = state_ | MatchState::Paused;
    SetEnabled(false);
}

// Enables updates only if nothing but Running is left after the flag is removed, so resuming a
// battle that has ended doesn't set it going again.
void MatchController::ResumeMatch() {
    state_ = state_ & ~MatchState::Paused;
    if (state_ == MatchState::Running) SetEnabled(true);
}

void MatchController::EndMatch() {
    state_ = MatchState::Ended;
    SetEnabled(false);
}

// LoadMatch made the fixed step one tick long, so each call is one tick. The snapshot follows the
// update and so holds the completed tick.
void MatchController::OnFixedStep() {
    if (!IsRunning()) return;
    simulation_->Update();
    snapshots_->TakeSnapshot();
}

void MatchController::OnUpdate() {
    if (!IsRunning() || !snapshots_->IsReady()) return;
    const FrameLoop& loop = FrameLoop::Current();
    // How far this frame lies between two fixed steps: half a step after the last one gives 0.5.
    const auto alpha = static_cast<float>((loop.Time() - loop.FixedTime()) / static_cast<double>(loop.FixedStep()));
    // A handler may release this battle, or load the next one.
    const std::shared_ptr<SnapshotManager> snapshots = snapshots_;
    const std::shared_ptr<EventBus> events = presentEvents_;
    const Snapshot& snapshot = snapshots->GetRender(alpha);
    snapshotTick_ = snapshot.Tick;
    snapshots->ConsumeEvents(*events, snapshotTick_);
    // The local pointers keep the old snapshot alive while handlers run, but the visuals may by
    // now belong to another battle or be gone.
    if (snapshots != snapshots_) return;

    // Read after the events, since one of them may have ended the match. IsRunning is false from
    // then on, so this is the last time the visuals are synced.
    const bool isLastSync = HasMatchEnded();
    // The last tick goes on after the end: nobody would stop what it still begins.
    if (isLastSync && feedbacks_) feedbacks_->StopAll();
    SyncAll(heroes_, snapshot.Heroes, snapshot, *snapshots, alpha, isLastSync);
    SyncAll(enemies_, snapshot.Enemies, snapshot, *snapshots, alpha, isLastSync);
    SyncAll(projectiles_, snapshot.Projectiles, snapshot, *snapshots, alpha, isLastSync);
    SyncAll(props_, snapshot.Props, snapshot, *snapshots, alpha, isLastSync);
    SyncAll(barriers_, snapshot.Barriers, snapshot, *snapshots, alpha, isLastSync);
    if (!isLastSync) ShowSprints(snapshot);
}

// Enemies cheer only when the home side lost and there is no visiting team; in a duel they go idle
// whoever won.
void MatchController::ShowHowItEnded(bool homeCheers) {
    namespace End = AnimationConstants::EndTrigger;
    for (const auto& [id, hero] : heroes_) hero->VisualAnimator().SetTrigger(homeCheers ? End::Victory : End::Defeat);
    // In a duel some of them are the winner's, and some are not.
    const bool areWinners = !homeCheers && !data_->IsVisitorsEnabled;
    for (const auto& [id, enemy] : enemies_)
        enemy->VisualAnimator().SetTrigger(areWinners ? End::Victory : AnimationConstants::EnemyHashesTrigger::Idle);
}

// The callback comes last, because its receiver may release the battle. By then the state, the map
// and the feedbacks are settled.
void MatchController::OnMatchEnd(const OnMatchEndEvent& end) {
    EndMatch();
    if (map_) map_->MatchEnded();
    if (feedbacks_) feedbacks_->StopAll();
    if (Callbacks.MatchEnded) Callbacks.MatchEnded(end);
}

// Lets one ultimate through for each hero and tick. At tick 40 the first tap stores 41 and is
// passed on, a second finds 41 and is dropped; after the next step the number is 42 and a tap
// counts again. Heroes without full energy store nothing.
void MatchController::InputUltimate(int16_t heroId) {
    if (HasMatchEnded() || !simulation_) return;
    const int tick = simulation_->Tick() + 1;
    for (const HeroComponent* hero : simulation_->Heroes()) {
        if (hero->EntityId() != heroId || !hero->HasFullEnergy()) continue;
        if (std::exchange(ultimateTicks_[heroId], tick) != tick) simulation_->InputUltimate(heroId, Team::Home);
    }
}

void MatchController::InputBuffSelection(int buffIndex, std::string buffTargetKey) {
    if (!HasMatchEnded() && simulation_)
        simulation_->InputBuffSelection(buffIndex, std::move(buffTargetKey), Team::Home);
}

// Moves the controllable heroes' visuals and the camera at once, without waiting for the
// simulation's answer to come round through the delayed snapshots.
void MatchController::InputMoveShooterHero(float displacementX) {
    if (HasMatchEnded() || !simulation_) return;
    simulation_->InputMoveShooterHero(Fix64::FromFloat(displacementX));
    shooterDisplacement_ = displacementX;
    if (Callbacks.CameraEventTriggered) Callbacks.CameraEventTriggered(CameraFeedback::DisplacementX, displacementX);
    for (const auto& [id, hero] : heroes_) {
        if (hero->IsPlayerControllable()) hero->SetDisplacement(displacementX, 0);
    }
}

std::vector<InputData> MatchController::GetInputsList() const {
    return simulation_ ? simulation_->InputManager().GetHomeInputsList() : std::vector<InputData>();
}

std::vector<BuffInput> MatchController::GetBuffInputsList() const {
    return simulation_ ? simulation_->BuffsManager().GetBuffInputsList() : std::vector<BuffInput>();
}

// Gives the strength from the match's data, not what is left of it in the running battle, and -1
// when there is no data or no barrier for the team.
int MatchController::GetBarrierHP(Team team) const {
    if (!data_) return -1;
    for (const BarrierData& barrier : data_->BarriersData) {
        if (barrier.Team == team) return barrier.FixedHP;
    }
    return -1;
}

int MatchController::Tick() const {
    return simulation_ ? simulation_->Tick() : 0;
}

// Counts from the tick on screen, not the simulation's newest, so the clock agrees with the
// picture. Halves go to the even number: 2.5 seconds show as 2, 3.5 as 4.
int MatchController::MatchSeconds() const {
    if (!data_) return 0;
    const float left =
        static_cast<float>(data_->MatchDuration) - static_cast<float>(snapshotTick_) / Constants::TicksPerSec.ToFloat();
    return engine::ToInt32(engine::RoundHalfToEven(static_cast<double>(left)));
}

engine::Vec2 MatchController::GetVfxLimits() const {
    const auto portals = Constants::GetEnemyPortals(data_ && data_->IsVisitorsEnabled);
    return {Constants::ProjectileBorders.x.ToFloat(), portals[0].y.ToFloat()};
}

// Needs a loaded battle, as the bus belongs to the simulation. Its events run ahead of the
// picture; those in step with it come through presentEvents_.
EventBus& MatchController::FutureEventBus() const {
    return simulation_->Events();
}

IHeroVisualRef MatchController::GetHeroVisual(int16_t id) const {
    return Find(heroes_, id);
}
IEnemyVisualRef MatchController::GetEnemyVisual(int16_t id) const {
    return Find(enemies_, id);
}
IProjectileVisualRef MatchController::GetProjectileVisual(int16_t id) const {
    return Find(projectiles_, id);
}
IPropVisualRef MatchController::GetPropVisual(int16_t id) const {
    return Find(props_, id);
}
IBarrierVisualRef MatchController::GetBarrierVisual(int16_t id) const {
    return Find(barriers_, id);
}

}  // namespace battle
