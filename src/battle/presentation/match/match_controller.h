#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/ordered_map.h"
#include "battle/presentation/feedback/feedback_controller.h"
#include "battle/presentation/pools/instance_pool.h"
#include "battle/presentation/visuals/visual_contracts.h"
#include "battle/presentation/visuals/visual_model.h"
#include "battle/presentation/visuals/volley_thinner.h"
#include "battle/simulation/data/buff_data.h"
#include "battle/simulation/data/input_data.h"
#include "battle/simulation/match/skill_data.h"
#include "engine/core/task.h"
#include "engine/scene/component.h"

namespace battle {

class EventBus;
class GameSimulation;
class IMapInitializer;
class SnapshotManager;
class VqFeedbackController;
struct HeroData;
struct MatchDebugging;
struct OnEnemyPrepAttackEvent;
struct OnEnemyReceiveDamageEvent;
struct OnMatchEndEvent;
struct OnProjectileSpawnedEvent;
struct SimulationData;

NAMED_ENUM(MatchState, int64_t, None = 0, Running = 2, Ended = 4, Paused = 8, RunningPaused = 10, EndedPaused = 12)
ENUM_FLAGS(MatchState)

/// What a screen is told of a battle. Each is called at the moment at which the picture shows it; empty ones are left
/// out.
struct MatchCallbacks {
    std::function<void(const OnMatchEndEvent& end)> MatchEnded;
    std::function<void(int16_t id, int heroesCount, int maxHeroesCount, IHeroVisualRef visual)> HeroSpawned;
    std::function<void(int16_t id, IEnemyVisualRef visual, bool isBoss, int homeEnemies, int visitorEnemies)>
        EnemySpawned;
    std::function<void(int16_t id, IProjectileVisualRef visual, bool isAlive)> ProjectileSpawned;
    std::function<void(const OnEnemyReceiveDamageEvent& hit)> EnemyReceiveDamage;
    std::function<void(int16_t enemyId, Team team)> HeroHit;
    std::function<void(int16_t enemyId, Team team, bool hasShield)> BarrierHit;
    std::function<void(int16_t id, int heroesCount, int maxHeroesCount)> HeroUnspawn;
    /// A second of game time after the enemy left.
    std::function<void(int16_t id, int homeEnemies, int visitorEnemies)> EnemyUnspawn;
    std::function<void(int16_t id)> ProjectileUnspawn;
    std::function<void(int16_t id)> PropHit;
    std::function<void(int16_t id)> PropUnspawn;
    std::function<void(CameraFeedback feedback, float intensity)> CameraEventTriggered;
    /// A home hero's ultimate begins, while time stands still, or ends.
    std::function<void(bool active, const std::string& skillId, int skillLevel, float timeScale, int16_t entityId)>
        UltimateSequenceState;
    std::function<void(int waveIndex, const std::vector<BuffData>& buffs)> WaitBuffSelection;
    std::function<void(int waveIndex, int waveCount)> WaveDeployed;
    std::function<void()> BossSpawned;
};

/// Runs one battle on the screen. The simulation advances by whole ticks on the engine's fixed step; the picture
/// follows it by a fixed delay, between two ticks, and hears of what happened when it gets there. Nothing here changes
/// how the battle goes but the player's inputs.
///
///     auto& match = node.Add<MatchController>();
///     match.Callbacks.MatchEnded = …;
///     co_await match.LoadMatch(data, "forest", 56);
///     match.StartMatch();
///     …
///     co_await match.ReleaseMatch();
class MatchController final : public engine::Component, public IVisualProvider {
public:
    MatchController();
    ~MatchController() override;

    MatchCallbacks Callbacks;

    /// Done when the battle can start. Fails if something that it needs can't be loaded, or when it is released
    /// meanwhile.
    engine::Task<> LoadMatch(std::shared_ptr<SimulationData> simulationData, std::string sceneId, float cameraAngle);
    /// Gives everything back, at any moment. The controller isn't used again.
    engine::Task<> ReleaseMatch();

    void StartMatch();
    void PauseMatch();
    void ResumeMatch();
    void EndMatch();
    /// After the end: the heroes cheer or hang their heads, and nobody walks on.
    void ShowHowItEnded(bool homeCheers);

    /// Inputs act in the next tick; after the end they are ignored.
    /// A card shows the field as it was a moment ago, and impatient fingers tap on it: what would do nothing isn't
    /// recorded.
    void InputUltimate(int16_t heroId);
    void InputBuffSelection(int buffIndex, std::string buffTargetKey);
    void InputMoveShooterHero(float displacementX);

    /// For the match report.
    std::vector<InputData> GetInputsList() const;
    std::vector<BuffInput> GetBuffInputsList() const;

    /// The barrier's own hit points at the start; -1 for a team without one.
    int GetHomeBarrierHP() const { return GetBarrierHP(Team::Home); }
    int GetVisitorBarrierHP() const { return GetBarrierHP(Team::Visitor); }
    MatchState State() const { return state_; }
    bool HasMatchEnded() const { return HasAny(state_, MatchState::Ended); }
    int Tick() const;
    /// Seconds left in the picture.
    int MatchSeconds() const;
    /// How far effects may reach: to the sides, and to the portals.
    engine::Vec2 GetVfxLimits() const;

    const std::map<int16_t, IHeroVisualRef>& HeroesVisual() const { return heroes_; }
    const std::map<int16_t, IEnemyVisualRef>& EnemiesVisual() const { return enemies_; }
    const std::map<int16_t, IProjectileVisualRef>& ProjectileVisual() const { return projectiles_; }
    const std::map<int16_t, IBarrierVisualRef>& BarriersVisual() const { return barriers_; }
    IHeroVisualRef GetHeroVisual(int16_t id) const override;
    IEnemyVisualRef GetEnemyVisual(int16_t id) const override;
    IProjectileVisualRef GetProjectileVisual(int16_t id) const override;
    IPropVisualRef GetPropVisual(int16_t id) const override;
    IBarrierVisualRef GetBarrierVisual(int16_t id) const override;

    /// Delivers what happens when the picture shows it.
    EventBus& PresentEventBus() const { return *presentEvents_; }
    /// The simulation's own: ahead of the picture.
    EventBus& FutureEventBus() const;
    GameSimulation& Simulation() const { return *simulation_; }
    VqFeedbackController* Feedbacks() const { return feedbacks_.Get(); }

    /// Cancelled when the battle is released.
    engine::CancellationToken ReleaseCancellationToken() const;

    /// Kept for tools that set them; without effect.
    bool ForceZeroLatency() const { return false; }
    void SetForceZeroLatency(bool) {}
    std::string ForceEnemyVisual() const { return {}; }
    void SetForceEnemyVisual(std::string_view) {}

    void OnFixedStep() override;
    void OnUpdate() override;
    void OnDestroyed() override;

private:
    struct HeroPlace {
        std::string heroKey, assetKey;
        Team team;
        int16_t id;
        float radius;
        int64_t maxHP;
        engine::Vec3 position, initialPosition;
        int heroesCount, maxHeroesCount;
    };
    struct EnemyPlace {
        std::string assetKey, faction;
        Team team;
        int16_t id;
        engine::Vec3 position;
        float scale;
        int level, tier;
        bool isBoss;
    };

    int GetBarrierHP(Team team) const;
    /// Released, or about to go: nobody is told anything any more.
    bool HasLeft() const;
    bool IsRunning() const;
    std::pair<int, int> EnemyCounts() const;

    // Loading and leaving.
    void BindEvents();
    template <class E, class Handle>
    void Hear(EventBus& bus, Handle handle);
    engine::Task<> InstantiateVisuals();
    engine::Task<> InstantiateFeedbackController(std::vector<std::string> keys);
    engine::Task<> LoadCast();
    void InitializeTeamRoots();
    void CleanUp();
    engine::Node* GetTeamRoot(Team team) const;
    std::unique_ptr<GameComponentPool<VisualModel>>& GetTeamShootPool(Team team);

    // Visuals come and go.
    engine::Task<> InstantiateHeroVisual(HeroPlace place);
    void DestroyHeroVisual(int16_t id, int heroesCount, int maxHeroesCount);
    template <class Event>
    void OnEnemySpawned(const Event& spawned);
    engine::Task<> InstantiateEnemyVisual(EnemyPlace place);
    engine::Task<> DestroyEnemyVisual(int16_t id);
    engine::Task<> InstantiatePropVisual(std::string assetKey, Team team, int16_t id, engine::Vec3 position);
    void DestroyPropVisual(int16_t id);
    engine::Task<> InstantiateBarrierVisual(Team team, int16_t id, engine::Vec3 position);
    void InstantiateProjectileVisual(const OnProjectileSpawnedEvent& spawned);
    void DestroyProjectileVisual(int16_t id, std::string_view feedbackKey, Team team);
    /// The simulation has no event for a sprint.
    void ShowSprints(const Snapshot& snapshot);
    void OnMatchEnd(const OnMatchEndEvent& end);

    // Timed sequences.
    /// The caster's own feedback, else its faction's, else the one that all have. Gives the key of what plays.
    std::string PlayUltimate(int16_t id, const std::string& faction, std::string feedbackKey, bool useTimeFreeze);
    engine::Task<> UltimateCast(int16_t id, Team team, std::string faction, std::string skillId, int skillLevel,
                                std::string feedbackKey);
    engine::Task<> UltimateUndoCast(int16_t id, std::string feedbackKey);
    engine::Task<> EnemyProjectileIn(int16_t id, Team team, bool isBoss, engine::Vec3 target, float travelTime,
                                     float throwIn);
    void InstantiateEnemyProjectile(const IEnemyVisual& enemy, Team team, bool isBoss, engine::Vec3 target,
                                    float travelTime);
    engine::Task<> FromToProjectile(std::shared_ptr<class FeedbackHolder> shot, engine::Vec3 from, engine::Vec3 to,
                                    float travelTime);
    void StopEnemyProjectile(int16_t holderId);

    std::shared_ptr<SimulationData> data_;
    std::unique_ptr<MatchDebugging> debugging_;
    std::unique_ptr<GameSimulation> simulation_;
    std::shared_ptr<EventBus> presentEvents_;
    std::shared_ptr<SnapshotManager> snapshots_;
    int snapshotTick_ = 0;
    /// How far the player has moved the runners: those who join go there.
    float shooterDisplacement_ = 0;
    float cameraAngle_ = 0;
    MatchState state_ = MatchState::None;
    /// Has loaded a battle, or tried to.
    bool isUsed_ = false;

    std::string sceneId_;
    engine::Ref<engine::Node> scene_;
    engine::Ref<IMapInitializer> map_;
    engine::Ref<engine::Node> homeRoot_, visitorRoot_;
    engine::Ref<VqFeedbackController> feedbacks_;
    std::shared_ptr<const VisualModels::Cast> cast_;
    std::optional<float> formerFixedStep_;

    /// By hero: the tick for which the player last asked for its ultimate.
    std::map<int16_t, int> ultimateTicks_;
    std::map<int16_t, IHeroVisualRef> heroes_;
    std::map<int16_t, IEnemyVisualRef> enemies_;
    std::map<int16_t, IProjectileVisualRef> projectiles_;
    std::map<int16_t, IPropVisualRef> props_;
    std::map<int16_t, IBarrierVisualRef> barriers_;
    /// Of the home team, and of any other.
    std::unique_ptr<GameComponentPool<VisualModel>> shootPools_[2];
    VolleyThinner volleys_;
    /// Enemies with a trail behind them.
    std::set<int16_t> sprinting_;
    /// Heroes whose ultimate is being shown.
    std::set<int16_t> ultimatePlaying_;

    std::optional<engine::CancellationSource> release_;
};

}  // namespace battle
