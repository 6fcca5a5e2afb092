// How entities get their visuals and lose them: what a battle shows for each of its events.

#include <cmath>
#include <set>

#include "battle/components/enemies/enemy_component.h"
#include "battle/components/field/barrier_component.h"
#include "battle/components/heroes/hero_component.h"
#include "battle/presentation/feedback/feedback_list.h"
#include "battle/presentation/feedback/vq_feedback_controller.h"
#include "battle/presentation/match/match_controller.h"
#include "battle/presentation/visuals/barrier_visual.h"
#include "battle/presentation/visuals/enemy_visual.h"
#include "battle/presentation/visuals/hero_visual.h"
#include "battle/presentation/visuals/null_visuals.h"
#include "battle/presentation/visuals/projectile_visual.h"
#include "battle/presentation/visuals/prop_visual.h"
#include "battle/presentation/visuals/visual_utils.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/data/attack_chain.h"
#include "battle/simulation/data/simulation_data.h"
#include "battle/simulation/events/enemy_events.h"
#include "battle/simulation/events/hero_events.h"
#include "battle/simulation/events/match_events.h"
#include "battle/simulation/events/projectile_events.h"
#include "battle/simulation/events/prop_events.h"
#include "battle/simulation/events/skill_events.h"
#include "engine/core/frame_loop.h"
#include "foundation/localization/localization_extensions.h"

namespace battle {
namespace {

using engine::Node;
using engine::Quat;
using engine::Ref;
using engine::Task;
using engine::Vec3;
using VisualModels::Kind;
using VisualUtils::ToVector3;

// Each team's pool gets this number. The second pool is made only when visitors are enabled, so
// without them there is one pool of 20.
constexpr int ShootPoolCapacity = 20;
/// Seconds of game time for which a dead enemy stays on the field.
constexpr double EnemyLeaveTime = 1;
/// Seconds that an enemy's shot flies.
constexpr float ShotTravelTime = 0.3f;

/// Seconds from the preparation of an attack until the picture begins to take the health that it costs. Attacks fall on
/// whole ticks, and health runs down over the tick before.
float TimeToHit(Fix64 attackCooldown) {
    // If a second had 20 ticks, a cooldown of 0.5 s would be 10 ticks, and the result 9 / 20 =
    // 0.45 s. BindEvents takes the 0.3 s of flight off that, so the shot leaves after 0.15 s. A
    // cooldown of 0.25 s gives 0.2 - 0.3 = -0.1 s: the moment has passed, and EnemyProjectileIn
    // shortens the flight to about 0.2 s.
    const int ticks = (attackCooldown * Constants::TicksPerSec).ToInt();
    return static_cast<float>(ticks - 1) / Constants::TicksPerSec.ToFloat();
}

/// The keys of all that a hero can show.
void CollectFeedbackSkills(const HeroData& hero, std::set<std::string>& keys) {
    // The set keeps its own copy of a key and drops repeats, so skills that share an effect ask
    // for it once. Empty keys mean that there is nothing to load.
    const auto add = [&keys](std::string_view key) {
        if (!key.empty()) keys.emplace(key);
    };
    // A skill can have a key of its own and one for each of its effects. Metadata, effects and
    // keys may each be absent, so each is tested before it is read.
    for (const SkillData& skill : hero.HeroSkills) {
        if (skill.Metadata && skill.Metadata->FeedbackKey) add(*skill.Metadata->FeedbackKey);
        if (!skill.Effects) continue;
        for (const SkillEffectData& effect : *skill.Effects) {
            if (effect.FeedbackKey) add(*effect.FeedbackKey);
        }
    }
    // A hero may lack either chain. The blocks count as well as the skills, since OnAttackEvent
    // can start an ultimate with a block's key.
    for (const auto& chain : {hero.AutoAttackChain, hero.UltimateChain}) {
        if (!chain) continue;
        for (const AttackBlockData& block : chain->Blocks()) add(block.FeedbackKey);
    }
}

/// Removes a visual, but not the one that has taken its place.
template <class Visuals, class Visual>
bool Erase(Visuals& visuals, int16_t id, const Visual& visual) {
    // Compares the visual itself and not just the id, because ids are used again. If enemy 7 has
    // left and a new enemy 7 stands in the map, the old one's late removal finds another visual,
    // changes nothing and gives false.
    const auto found = visuals.find(id);
    if (found == visuals.end() || found->second != visual) return false;
    visuals.erase(found);
    return true;
}

// The map is emptied before the first Release. Whatever Release sets off finds no visuals any
// more, and can't change the map that is being walked through.
template <class Visuals>
void ReleaseAll(Visuals& visuals) {
    const Visuals released = std::exchange(visuals, {});
    for (const auto& [id, visual] : released) visual->Release();
}

// The pool hands out the VisualModel on the root. The body is a child of its own, so it can be
// moved or turned without the root.
InstanceTemplate ProjectileTemplate() {
    return {.Name = "Projectile", .Build = [](Node& root) {
                auto& model = root.Add<VisualModel>();
                model.Body = &root.AddChild("Body");
            }};
}

}  // namespace

// The handlers hold a bare `this`, so the Ref is tested before they run. HasLeft is asked again
// for each event, not once per delivery. The template is defined here, so other source files can't
// subscribe through it unless it is instantiated for them.
template <class E, class Handle>
void MatchController::Hear(EventBus& bus, Handle handle) {
    bus.Subscribe<E>([self = Ref<MatchController>(this), handle](const E& event) {
        // A screen may leave the battle while it is told of one of several events.
        if (self && !self->HasLeft()) handle(event);
    });
}

// Both buses must exist before this is called. What the picture shows at its own delay is heard on
// the present bus. Only ultimates are heard on the simulation's bus, ahead of the picture.
void MatchController::BindEvents() {
    EventBus& present = *presentEvents_;
    EventBus& future = FutureEventBus();

    Hear<OnMatchEndEvent>(present, [this](const auto& e) { OnMatchEnd(e); });
    Hear<OnHeroShooterSpawnedEvent>(present, [this](const auto& e) {
        // The keys are copied into strings because the coroutine goes on after the event has been
        // delivered. The other handlers that start coroutines do the same.
        InstantiateHeroVisual({std::string(e.HeroKey), std::string(e.AssetKey), e.Team, e.EntityId, e.Radius.ToFloat(),
                               e.MaxHP, ToVector3(e.Position), ToVector3(e.InitialPosition), e.HeroesCount,
                               e.MaxHeroesCount})
            .Forget();
    });
    Hear<OnHeroUnspawnEvent>(present,
                             [this](const auto& e) { DestroyHeroVisual(e.EntityId, e.HeroesCount, e.MaxHeroesCount); });
    Hear<OnEnemySpawnedEvent>(present, [this](const auto& e) { OnEnemySpawned(e); });
    Hear<OnEnemyDynamicSpawnedEvent>(present, [this](const auto& e) { OnEnemySpawned(e); });
    Hear<OnEnemyUnspawnEvent>(present, [this](const auto& e) { DestroyEnemyVisual(e.EntityId).Forget(); });
    Hear<OnProjectileSpawnedEvent>(present, [this](const auto& e) { InstantiateProjectileVisual(e); });
    Hear<OnProjectileUnspawnedEvent>(
        present, [this](const auto& e) { DestroyProjectileVisual(e.EntityId, e.FeedbackKey, e.Team); });
    Hear<OnPropSpawnedEvent>(present, [this](const auto& e) {
        InstantiatePropVisual(std::string(e.AssetKey), e.Team, e.EntityId, ToVector3(e.InitialPosition)).Forget();
    });
    Hear<OnPropUnspawnedEvent>(present, [this](const auto& e) { DestroyPropVisual(e.EntityId); });
    Hear<OnPropReceiveDamageEvent>(present, [this](const auto& e) {
        if (Callbacks.PropHit) Callbacks.PropHit(e.EntityId);
    });
    Hear<OnEnemyReceiveDamageEvent>(present, [this](const auto& e) {
        if (Callbacks.EnemyReceiveDamage) Callbacks.EnemyReceiveDamage(e);
    });
    Hear<OnHeroHitEvent>(present, [this](const auto& e) {
        if (Callbacks.HeroHit) Callbacks.HeroHit(e.EnemyId, e.Team);
    });
    Hear<OnBarrierHitEvent>(present, [this](const auto& e) {
        if (Callbacks.BarrierHit) Callbacks.BarrierHit(e.EnemyId, e.Team, e.HasShield);
    });
    // Only ranged enemies throw something. The start is set so that the shot's flight ends when
    // the picture begins to take the health.
    Hear<OnEnemyPrepAttackEvent>(present, [this](const auto& e) {
        if (!e.IsRanged) return;
        EnemyProjectileIn(e.EntityId, e.Team, e.IsBoss, ToVector3(e.TargetPos), ShotTravelTime,
                          TimeToHit(e.AtkCooldown) - ShotTravelTime)
            .Forget();
    });
    Hear<OnWaitBuffSelectionEvent>(present, [this](const auto& e) {
        if (Callbacks.WaitBuffSelection) Callbacks.WaitBuffSelection(e.WaveIndex, {e.Buff1, e.Buff2, e.Buff3});
    });
    Hear<OnWaveDeployedEvent>(present, [this](const auto& e) {
        if (Callbacks.WaveDeployed) Callbacks.WaveDeployed(e.WaveIndex, e.WavesCount);
    });

    // Without a feedback key there is no sequence to show. If the attack below has already started
    // one for this entity, UltimateCast finds the id in ultimatePlaying_ and returns at once.
    Hear<OnSkillDoCastEvent>(future, [this](const auto& e) {
        if (!e.IsUltimate || e.FeedbackKey.empty()) return;
        UltimateCast(e.EntityID, e.Team, std::string(e.Faction), std::string(e.SkillID), e.SkillLevel,
                     std::string(e.FeedbackKey))
            .Forget();
    });
    // The skill may be undone while its sequence still runs. UltimateUndoCast waits until the id
    // has left ultimatePlaying_ and stops the feedback then.
    Hear<OnSkillUndoCastEvent>(future, [this](const auto& e) {
        if (e.IsUltimate && !e.FeedbackKey.empty()) UltimateUndoCast(e.EntityID, std::string(e.FeedbackKey)).Forget();
    });
    // Only the first block of a chain starts the sequence, or each later block could start
    // another. No skill is passed on here, so if this call comes first, the screen is told of an
    // empty skill id and level 1. The cast has to come before the undo: it enters the id in
    // ultimatePlaying_, for which the undo waits.
    Hear<OnAttackEvent>(future, [this](const auto& e) {
        if (!e.IsFirstChainBlock || e.Type != AttackType::Ultimate || e.FeedbackKey.empty()) return;
        UltimateCast(e.EntityID, e.Team, std::string(e.Faction), "", 1, std::string(e.FeedbackKey)).Forget();
        UltimateUndoCast(e.EntityID, std::string(e.FeedbackKey)).Forget();
    });
}

/// Whoever can come up in this battle.
Task<> MatchController::LoadCast() {
    // The names are built by the same functions as in InstantiateEnemyVisual and
    // InstantiatePropVisual, which must stay so for the models to be found under the same keys.
    // Enemies that share a look give the same key more than once.
    std::vector<std::pair<VisualModels::Kind, std::string>> keys;
    for (const auto& enemy : data_->EnemiesData) {
        keys.emplace_back(VisualModels::Kind::Enemy,
                          VisualExtensions::ToEnemyVisualAssetName(enemy->AssetKey, enemy->Faction));
    }
    for (const PropData& prop : data_->PropsData) {
        keys.emplace_back(VisualModels::Kind::Prop, VisualExtensions::ToPropVisualAssetName(prop.AssetKey));
    }
    Task<std::shared_ptr<const VisualModels::Cast>> load =
        VisualModels::Cast::Load(std::move(keys), ReleaseCancellationToken());
    // Stays empty if the load fails or is cancelled. Enemies and props pass it on when they
    // instantiate their models; heroes and barriers load without it.
    cast_ = co_await load;
}

// The order matters. The roots come before the pools and the heroes that hang under them: without
// a root, a hero or barrier returns silently and has no visual. The feedback controller comes
// last, when the keys of all the heroes are known.
Task<> MatchController::InstantiateVisuals() {
    const engine::CancellationToken token = ReleaseCancellationToken();
    Task<> cast = LoadCast();
    co_await cast;
    InitializeTeamRoots();
    shootPools_[0] = std::make_unique<GameComponentPool<VisualModel>>(ProjectileTemplate(), ShootPoolCapacity,
                                                                      Owner().Home(), nullptr, homeRoot_.Get());
    // Without visitors this pool stays empty, and InstantiateProjectileVisual shows nothing for
    // shots of any team but the home one.
    if (data_->IsVisitorsEnabled) {
        shootPools_[1] = std::make_unique<GameComponentPool<VisualModel>>(ProjectileTemplate(), ShootPoolCapacity,
                                                                          Owner().Home(), nullptr, visitorRoot_.Get());
    }
    std::set<std::string> keys;
    std::vector<Task<>> loads;
    const auto& heroes = simulation_->Heroes();
    // Passed as both the count and the maximum, since the squad at the start is complete. Each of
    // five heroes is therefore announced as 5 of 5, whichever of them has loaded first.
    const auto count = static_cast<int>(data_->HeroesData.size());
    // Data and simulated heroes are matched by index, so both lists have to be in the same order.
    // The loop ends with the shorter one.
    for (std::size_t i = 0; i < data_->HeroesData.size() && i < heroes.size(); ++i) {
        const HeroData& hero = *data_->HeroesData[i];
        CollectFeedbackSkills(hero, keys);
        loads.push_back(
            InstantiateHeroVisual({std::string(hero.HeroKey), std::string(hero.AssetKey), hero.Team,
                                   heroes[i]->EntityId(), hero.Stats->Radius.Value().ToFloat(), hero.Stats->Hp.ToInt(),
                                   ToVector3(heroes[i]->Position()), ToVector3(hero.InitialPosition), count, count}));
    }
    // These heroes may join later and get no visual yet. Their keys are needed now, because the
    // feedback controller is set up once, with this set.
    for (const auto& hero : data_->DynamicHeroesData) CollectFeedbackSkills(*hero, keys);
    // Matched by index like the heroes: the place comes from the data, the entity id from the
    // simulation.
    const auto& barriers = simulation_->Context().Barriers();
    for (std::size_t i = 0; i < data_->BarriersData.size() && i < barriers.size(); ++i) {
        const BarrierData& barrier = data_->BarriersData[i];
        loads.push_back(InstantiateBarrierVisual(barrier.Team, barriers[i]->EntityId(), ToVector3(barrier.Position)));
    }
    // Heroes and barriers load side by side, and the battle waits for all of them.
    Task<> all = engine::WhenAll(std::move(loads));
    co_await all;
    // A screen may have left when it was told of a hero.
    token.ThrowIfCancelled();
    Task<> feedbacks = InstantiateFeedbackController({keys.begin(), keys.end()});
    co_await feedbacks;
}

void MatchController::InitializeTeamRoots() {
    homeRoot_ = &Owner().AddChild("TeamHome");
    visitorRoot_ = &Owner().AddChild("TeamVisitor");
    // The other team's half is a mirror image at the far end.
    const float portals = Constants::GetEnemyPortals(true)[0].y.ToFloat();
    // With portals at 30 the root lies at z = 60. A local point (2, 0, 10) is first scaled to (-2,
    // 0, 10), then turned to (2, 0, -10), and ends at (2, 0, 50). Turn and negative scale cancel
    // out for x, so left and right stay as they are and only the depth is mirrored.
    visitorRoot_->SetPosition({0, 0, 2 * portals});
    visitorRoot_->SetEulerAngles({0, 180, 0});
    visitorRoot_->SetScale({-1, 1, 1});
}

// Every team but the home one gets the visitors' root. The result is null before
// InitializeTeamRoots and after CleanUp.
Node* MatchController::GetTeamRoot(Team team) const {
    return team == Team::Home ? homeRoot_.Get() : visitorRoot_.Get();
}

// Gives the pointer and not the pool, since a team may have none. Callers test it before use.
std::unique_ptr<GameComponentPool<VisualModel>>& MatchController::GetTeamShootPool(Team team) {
    return shootPools_[team == Team::Home ? 0 : 1];
}

// Not a coroutine: it does its work at the call and hands on the task of Setup. So feedbacks_ is
// set while Setup still runs. The callback holds a Ref because it can be called when the
// controller has gone.
Task<> MatchController::InstantiateFeedbackController(std::vector<std::string> keys) {
    auto& feedbacks = Owner().AddChild("FeedbackController").Add<VqFeedbackController>();
    feedbacks_ = &feedbacks;
    feedbacks.Feedbacks = FeedbackList::For(keys);
    return feedbacks.Setup(
        *presentEvents_, FutureEventBus(), *this, keys, false,
        [self = Ref<MatchController>(this)](CameraFeedback feedback, float value) {
            if (self && self->Callbacks.CameraEventTriggered) self->Callbacks.CameraEventTriggered(feedback, value);
        },
        GetVfxLimits(), ReleaseCancellationToken());
}

// Visuals and pools go before the roots that they hang under. Emptying the maps also ends what is
// still loading: a hero, enemy or prop whose placeholder is no longer in its map gives its model
// back. The roots are set to null so that later calls of GetTeamRoot find nothing. A second call
// finds everything empty and does no harm.
void MatchController::CleanUp() {
    ReleaseAll(heroes_);
    ReleaseAll(enemies_);
    ReleaseAll(projectiles_);
    ReleaseAll(props_);
    ReleaseAll(barriers_);
    ultimatePlaying_.clear();
    sprinting_.clear();
    cast_.reset();
    if (feedbacks_) feedbacks_->Owner().Destroy();
    feedbacks_ = nullptr;
    for (auto& pool : shootPools_) pool.reset();
    for (Ref<Node>* root : {&homeRoot_, &visitorRoot_}) {
        if (*root) (*root)->Destroy();
        *root = nullptr;
    }
}

// Heroes

Task<> MatchController::InstantiateHeroVisual(HeroPlace place) {
    Node* const parent = GetTeamRoot(place.team);
    if (!parent) co_return;
    const Quat forward = VisualUtils::LookAlong(parent->World().Direction({0, 0, 1}));
    const bool shown = !data_->IsVisitorsEnabled;
    // In duels the hero gets no model, so the placeholder is its visual for good and needs a place
    // in the world, half a unit ahead. With portals at 30, a visitor at depth 3 stands at 60 - 3.5
    // = 56.5.
    const Vec3 position = shown ? place.position : parent->ToWorld(place.position + Vec3(0, 0, 0.5f));
    // Events for the hero find this one while its model loads.
    const auto placeholder =
        std::make_shared<NoVisualHero>(position, forward, place.heroKey, place.team, place.initialPosition);
    placeholder->Bind(place.id);
    heroes_[place.id] = placeholder;
    if (!shown) {
        if (Callbacks.HeroSpawned)
            Callbacks.HeroSpawned(place.id, place.heroesCount, place.maxHeroesCount, placeholder);
        co_return;
    }
    std::string key = VisualExtensions::ToHeroVisualAssetName(place.assetKey);
    // A hero without a model of its own still appears, with the common one.
    if (!VisualModels::HasLocation(key)) key = VisualModels::HeroFallback;
    Task<Ref<VisualModel>> load =
        VisualModels::Instantiate(Kind::Hero, key, place.position, Ref<Node>(parent), ReleaseCancellationToken());
    const Ref<VisualModel> model = co_await load;
    // Compares with this call's placeholder, because a hero with the same id may have come since.
    // That one has a placeholder of its own and loads its own model.
    if (GetHeroVisual(place.id) != placeholder) {
        // The hero has left meanwhile.
        VisualModels::Release(model);
        co_return;
    }
    const auto visual = std::make_shared<HeroVisual2d>(model);
    if (data_->SimulationType == SimulationType::Shooter) model->IsPlayerControllable = true;
    // A large squad has its places on rings. Each a step aside, it looks like a crowd.
    if (constexpr int SmallSquad = 8; model->IsPlayerControllable && place.heroesCount > SmallSquad) {
        // The step depends on the id alone, so a hero gets the same one each time. For id 1 the
        // turn is 2.4 radians, which gives about -0.05 to the side and 0.2 in depth. It has to be
        // added before Bind, which takes the position.
        const float turn = 2.4f * static_cast<float>(place.id);
        place.initialPosition += Vec3(0.07f * std::cos(turn), 0, 0.3f * std::sin(turn));
    }
    // Heroes listen to the simulation's bus, while enemies, props and barriers are bound to the
    // present one.
    visual->Bind(FutureEventBus(), place.id, foundation::Localize(place.heroKey), place.heroKey, place.team,
                 place.maxHP, place.initialPosition);
    // The radius also divides the damage that gear adds, so a club's heroes have the least there is. That is no size.
    const float size = place.radius < 0.05f ? 1 : 2 * place.radius;
    model->Owner().SetScale({size, size, size});
    // Set in world space, so the tilt is the camera's whichever way the team's root is turned.
    if (model->Mesh) model->Mesh->SetWorldRotation(Quat::FromEuler({cameraAngle_, 0, 0}));
    if (visual->IsPlayerControllable()) visual->SetDisplacement(shooterDisplacement_, 0);
    // The map is changed before the screen is told, so a callback that looks the hero up finds
    // this visual and not the placeholder.
    heroes_[place.id] = visual;
    if (Callbacks.HeroSpawned) Callbacks.HeroSpawned(place.id, place.heroesCount, place.maxHeroesCount, visual);
}

void MatchController::DestroyHeroVisual(int16_t id, int heroesCount, int maxHeroesCount) {
    // Told first, while the hero can still be looked up, and even if it has no visual. If its
    // model is still loading, the erase below makes InstantiateHeroVisual give it back.
    if (Callbacks.HeroUnspawn) Callbacks.HeroUnspawn(id, heroesCount, maxHeroesCount);
    const IHeroVisualRef visual = GetHeroVisual(id);
    if (!visual) return;
    visual->Detach(&Owner());
    visual->Release();
    heroes_.erase(id);
}

// Enemies

template <class Event>
void MatchController::OnEnemySpawned(const Event& spawned) {
    // Comes before the boss has a model. EnemySpawned follows when it has loaded.
    if (spawned.IsBoss && Callbacks.BossSpawned) Callbacks.BossSpawned();
    InstantiateEnemyVisual({std::string(spawned.AssetKey), std::string(spawned.Faction), spawned.Team, spawned.EntityId,
                            ToVector3(Constants::GetGlobalPosition(spawned.InitialPosition, spawned.Team)),
                            spawned.Scale.ToFloat(), spawned.Level, spawned.Tier, spawned.IsBoss})
        .Forget();
}

std::pair<int, int> MatchController::EnemyCounts() const {
    // Read from the simulation, which is ahead of the picture. The numbers can differ from the
    // enemies on the screen, for instance while a dead one is still shown.
    const SimulationContext& context = simulation_->Context();
    return {static_cast<int>(context.EnemiesHome().size()), static_cast<int>(context.EnemiesVisitor().size())};
}

Task<> MatchController::InstantiateEnemyVisual(EnemyPlace place) {
    const engine::CancellationToken token = ReleaseCancellationToken();
    const Ref<Node> parent(GetTeamRoot(place.team));
    const auto placeholder = std::make_shared<NullEnemyVisual>(place.position, place.id);
    enemies_[place.id] = placeholder;
    co_await engine::NextFrame(token);
    Task<Ref<VisualModel>> load =
        VisualModels::Instantiate(Kind::Enemy, VisualExtensions::ToEnemyVisualAssetName(place.assetKey, place.faction),
                                  place.position, parent, token, cast_);
    const Ref<VisualModel> model = co_await load;
    // Two cases end here. The id may belong to another visual by now. Or the enemy has died while
    // it loaded: DestroyEnemyVisual keeps the placeholder in the map for a second, so only HasLeft
    // tells. EnemySpawned isn't called then, though EnemyUnspawn will be, so a screen has to cope
    // with an id that it hasn't heard of.
    if (GetEnemyVisual(place.id) != placeholder || placeholder->HasLeft()) {
        VisualModels::Release(model);
        co_return;
    }
    Node& root = model->Owner();
    root.SetName(root.Name() + "_" + std::to_string(place.id));
    // The small enemies of a run would be specks on the road: they are drawn about as wide as they are hit.
    if (data_->SimulationType == SimulationType::Shooter) place.scale = 0.32f + 0.84f * place.scale;
    const auto visual = std::make_shared<EnemyVisual2d>(model);
    visual->Bind(*presentEvents_, place.id, place.scale, place.level, place.tier, cameraAngle_);
    root.SetScale({place.scale, place.scale, place.scale});
    enemies_[place.id] = visual;
    // What was attached while the model loaded moves over to it, or it would stay with the
    // placeholder.
    for (Node* attached : placeholder->Attached()) visual->Attach(*attached);
    const auto [home, visitors] = EnemyCounts();
    if (Callbacks.EnemySpawned) Callbacks.EnemySpawned(place.id, visual, place.isBoss, home, visitors);
}

Task<> MatchController::DestroyEnemyVisual(int16_t id) {
    const engine::CancellationToken token = ReleaseCancellationToken();
    // Shots are held under the negative id of their enemy, as InstantiateEnemyProjectile sets it.
    // A shot in flight ends at once and doesn't wait for the enemy to vanish.
    StopEnemyProjectile(static_cast<int16_t>(-id));
    // The id may belong to another enemy by the end of the wait.
    const IEnemyVisualRef visual = GetEnemyVisual(id);
    // Tells InstantiateEnemyVisual, which may still be loading, to give its model back.
    if (const auto placeholder = std::dynamic_pointer_cast<NullEnemyVisual>(visual)) placeholder->Leave();
    co_await engine::Delay(EnemyLeaveTime, token);
    const auto [home, visitors] = EnemyCounts();
    if (Callbacks.EnemyUnspawn) Callbacks.EnemyUnspawn(id, home, visitors);
    if (!visual) co_return;
    visual->Detach(&Owner());
    visual->Release();
    // Subscriptions go by id. If a new enemy has taken it during the wait, Erase gives false and
    // the newcomer keeps its own.
    if (Erase(enemies_, id, visual)) presentEvents_->UnSubscribeAll(id);
}

void MatchController::ShowSprints(const Snapshot& snapshot) {
    if (!feedbacks_) return;
    constexpr auto Kind = VqFeedbackController::Kind::StatusEffect;
    constexpr std::string_view Key = "feedback_ability_speedboost";
    // The set remembers who has a trail, so it is started once and not with each snapshot. An
    // enemy without a visual isn't entered, and is tried again with the next snapshot.
    for (const EnemySnapshot& enemy : snapshot.Enemies) {
        if (!enemy.IsSprinting || sprinting_.contains(enemy.Id)) continue;
        const IEnemyVisualRef visual = GetEnemyVisual(enemy.Id);
        if (!visual) continue;
        const TransformParams parameters{.Scale = visual->Scale(), .Length = 0, .MaxLength = 0};
        feedbacks_->Play(Kind, Key, enemy.Id, false, true, &parameters);
        sprinting_.insert(enemy.Id);
    }
    // The trail stops when the enemy slows down, and also when it is gone from the snapshot.
    std::erase_if(sprinting_, [&](int16_t id) {
        const EnemySnapshot* const enemy = snapshot.Enemies.Find(id);
        if (enemy && enemy->IsSprinting) return false;
        feedbacks_->Stop(Kind, Key, id);
        return true;
    });
}

// Props

Task<> MatchController::InstantiatePropVisual(std::string assetKey, Team team, int16_t id, Vec3 position) {
    const engine::CancellationToken token = ReleaseCancellationToken();
    const Ref<Node> parent(GetTeamRoot(team));
    // Works as for enemies: events find the placeholder until the model is there.
    const auto placeholder = std::make_shared<NullPropVisual>(position, id);
    props_[id] = placeholder;
    co_await engine::NextFrame(token);
    Task<Ref<VisualModel>> load = VisualModels::Instantiate(
        Kind::Prop, VisualExtensions::ToPropVisualAssetName(assetKey), position, parent, token, cast_);
    const Ref<VisualModel> model = co_await load;
    // The map is enough of a test here, as DestroyPropVisual removes the placeholder at once and
    // not after a wait.
    if (GetPropVisual(id) != placeholder) {
        VisualModels::Release(model);
        co_return;
    }
    Node& root = model->Owner();
    root.SetName(root.Name() + "_" + std::to_string(id));
    const auto visual = std::make_shared<PropVisual2d>(model);
    visual->Bind(*presentEvents_, id, {});
    props_[id] = visual;
    for (Node* attached : placeholder->Attached()) visual->Attach(*attached);
}

void MatchController::DestroyPropVisual(int16_t id) {
    if (Callbacks.PropUnspawn) Callbacks.PropUnspawn(id);
    const IPropVisualRef visual = GetPropVisual(id);
    if (!visual) return;
    visual->Detach(&Owner());
    visual->Release();
    props_.erase(id);
}

// Barriers

Task<> MatchController::InstantiateBarrierVisual(Team team, int16_t id, Vec3 position) {
    Node* const parent = GetTeamRoot(team);
    if (!parent) co_return;
    // In duels a barrier has no model, and its place and direction are given in the world. For
    // visitors the root's mirroring turns both round.
    if (data_->IsVisitorsEnabled) {
        // Its bar lies between it and the heroes' cards: in front of it stand its enemies.
        barriers_[id] = std::make_shared<NoVisualBarrier>(parent->ToWorld(position + Vec3(0, 0, 0.5f)),
                                                          parent->World().Direction({0, 0, -1.05f}), id);
        co_return;
    }
    // There is no placeholder: the barrier can't be looked up until its model is there.
    // InstantiateVisuals waits for that before it sets up the feedbacks.
    Task<Ref<VisualModel>> load = VisualModels::Instantiate(Kind::Barrier, "barrier_visual", parent->ToWorld(position),
                                                            Ref<Node>(parent), ReleaseCancellationToken());
    const Ref<VisualModel> model = co_await load;
    model->Owner().SetRotation({});
    const auto visual = std::make_shared<BarrierVisual>(model);
    visual->Bind(*presentEvents_, id, position, team);
    barriers_[id] = visual;
}

// Projectiles

void MatchController::InstantiateProjectileVisual(const OnProjectileSpawnedEvent& spawned) {
    auto& pool = GetTeamShootPool(spawned.Team);
    if (!pool) return;
    // Shared by the visual and its feedback, so both have the same size and timing. The length is
    // the distance to the target: from (0, 0) to (3, 4) it is 5.
    const TransformParams parameters{
        .Scale = spawned.ShapeValue.ToFloat(),
        .Length = (spawned.TargetPosition - spawned.InitialPosition).Magnitude().ToFloat(),
        .MaxLength = GetVfxLimits().y,
        .Duration = spawned.Duration.ToFloat(),
        .Delay = spawned.Delay.ToFloat(),
    };
    VisualModel& model = pool->GetNextAvailable(ToVector3(spawned.InitialPosition));
    // Only a hero's shot can follow, since what it gets to follow is its owner's visual. That may
    // be null if the hero has left.
    const bool follows =
        spawned.OriginType == AttackOriginType::Hero && (spawned.MovementType == AttackMovementType::TargetFollow ||
                                                         spawned.MovementType == AttackMovementType::TargetFollowDelay);
    const auto visual = MakeRecycled<ProjectileVisual2d>(Ref<VisualModel>(&model));
    const IHeroVisualRef hero = GetHeroVisual(spawned.OwnerId);
    visual->Bind(spawned.EntityId, ToVector3(spawned.InitialDirection), spawned.ShapeValue.ToFloat(),
                 follows ? hero : nullptr, parameters);
    // What follows its target is there at once. In duels the heroes' cards stand for them.
    const bool flies = !follows && spawned.MovementType != AttackMovementType::Static;
    if (hero && flies && spawned.OriginType == AttackOriginType::Hero && !data_->IsVisitorsEnabled)
        visual->LeaveHand(hero->HandPosition() - hero->VisualPosition());
    projectiles_[spawned.EntityId] = visual;
    if (Callbacks.ProjectileSpawned) Callbacks.ProjectileSpawned(spawned.EntityId, visual, spawned.IsAlive);
    // Only the effect is thinned out. A shot that isn't admitted still has its visual and its
    // callback. Outside the shooter mode the thinner isn't asked at all.
    const bool drawn = data_->SimulationType != SimulationType::Shooter ||
                       volleys_.Admit(spawned.OwnerId, engine::FrameLoop::Current().Time());
    if (feedbacks_ && drawn) {
        feedbacks_->Play(VqFeedbackController::Kind::Projectile, spawned.FeedbackKey, spawned.EntityId, false, true,
                         &parameters);
    }
}

void MatchController::DestroyProjectileVisual(int16_t id, std::string_view feedbackKey, Team team) {
    // The cast relies on InstantiateProjectileVisual, which puts only this type into the map. An
    // unknown id gives null, and then just the callback is made.
    const auto visual = std::static_pointer_cast<ProjectileVisual2d>(GetProjectileVisual(id));
    // The shot stays until its effect has died away.
    const auto remove = [this, id, team, visual] {
        // Tested again after the callback, because the screen may leave the battle in it. The
        // model goes back to the pool after Release and Detach, since from then on another shot
        // can take it. By that time the id may be in use again, so Erase compares the visual.
        if (HasLeft()) return;
        if (Callbacks.ProjectileUnspawn) Callbacks.ProjectileUnspawn(id);
        if (!visual || HasLeft()) return;
        visual->Release();
        visual->Detach(&Owner());
        if (auto& pool = GetTeamShootPool(team)) pool->Return(visual->Model());
        Erase(projectiles_, id, visual);
    };
    if (feedbacks_)
        feedbacks_->Stop(VqFeedbackController::Kind::Projectile, feedbackKey, id, false, remove);
    else
        remove();
}

}  // namespace battle
