/*
 * Turns battle events into feedbacks on the visuals they concern, and ends them again.
 * SubscribeEvents ties each listed event type to its React overload, which picks a key and a Kind
 * and calls Play, Stop or PlayOnce. Kind decides both which visual is looked up and which
 * FeedbackEvent goes to the base class, so a Stop has to repeat the kind, key and entity of its
 * Play. Lasting states wait for a stop event of their own, while PlayOnce leaves an entry in once_
 * that OnUpdate works off as game time passes.
 */
#include "battle/presentation/feedback/vq_feedback_controller.h"

#include "base/letters.h"
#include "battle/simulation/core/event_bus.h"
#include "battle/simulation/events/enemy_events.h"
#include "battle/simulation/events/hero_events.h"
#include "battle/simulation/events/projectile_events.h"
#include "battle/simulation/events/prop_events.h"
#include "battle/simulation/events/skill_events.h"
#include "engine/core/frame_loop.h"

namespace battle {
namespace {

using Controller = VqFeedbackController;
using Kind = Controller::Kind;

/// Milliseconds for which a feedback plays that nothing else ends.
constexpr int CasterStopDelay = 150;
// PlayOnce turns 20 into 0.02 seconds, a little more than one frame at 60 a second. Ends are
// looked for once an update, so at that rate the stop comes about two frames after the hit.
constexpr int HitStopDelay = 20;
constexpr int DieStopDelay = 20;
constexpr int SpawnStopDelay = 500;
// Twice the caster's 150, so in a cast that is never undone the effects on the targets outlast the
// one on the caster.
constexpr int SkillCastStopDelay = 300;
constexpr int PropDestroyedStopDelay = 500;

// Play and Stop both translate through here, so the two agree on the event for a kind. The switch
// has no default, which lets a compiler warn when a new Kind is left out; the return after it
// serves values outside the enumeration.
FeedbackEvent EventOf(Kind kind) {
    switch (kind) {
        case Kind::Caster:
            return FeedbackEvent::OnCast;
        case Kind::StatusEffect:
            return FeedbackEvent::OnTargetStatusEffect;
        case Kind::Projectile:
            return FeedbackEvent::OnProjectileSpawn;
        case Kind::TargetHit:
            return FeedbackEvent::OnTargetHit;
        case Kind::PropDestroyed:
            return FeedbackEvent::OnPropDestroyed;
    }
    return FeedbackEvent::OnCast;
}

/// "feedback_effect_burn". The members of an enumeration all have the same words around their names.
template <class Named>
const std::string& KeyOf(std::string_view prefix, Named member, std::string_view suffix = "") {
    // There is one map for each enumeration, and it is keyed by the member alone. The first prefix
    // and suffix used with a member therefore stay, and one enumeration can't serve two families
    // of keys. References into a std::map survive later insertions, so the returned one stays
    // good.
    static std::map<Named, std::string> keys;
    std::string& key = keys[member];
    if (key.empty()) key = std::string(prefix) + base::ToLower(ToText(member)) + std::string(suffix);
    return key;
}

/// Whom a skill's effect reached, in the order in which it is shown.
template <class Event, class Visit>
void ForTargets(const Event& cast, Visit visit) {
    // The cast and its undoing both walk the targets through here, so an undo event with the same
    // lists stops exactly what the cast began.
    for (const auto* ids : {&cast.TargetBarriersIds, &cast.TargetHeroIds, &cast.TargetEnemiesIds}) {
        for (const int16_t id : *ids) visit(id);
    }
}

/// Lasts until the stop event, as large as the event says.
void BeginState(Controller& feedbacks, std::string_view key, int16_t entity, Fix64 scale) {
    // These parameters replace defaultTransformParam_ as a whole, so the limit taken from
    // VfxLimits doesn't apply to states.
    const TransformParams parameters{.Scale = scale.ToFloat(), .Length = 0, .MaxLength = 0};
    feedbacks.Play(Kind::StatusEffect, key, entity, false, true, &parameters);
}

void React(Controller& feedbacks, const OnHeroShooterSpawnedEvent& e) {
    feedbacks.PlayOnce(Kind::Caster,
                       e.IsNewHero ? "feedback_hero_shooter_spawn_special" : "feedback_hero_shooter_spawn", e.EntityId,
                       CasterStopDelay);
}
void React(Controller& feedbacks, const OnHeroUpgradeStatsEvent& e) {
    feedbacks.PlayOnce(Kind::Caster, "feedback_hero_shooter_upgrade", e.EntityId, CasterStopDelay);
}
void React(Controller& feedbacks, const OnHeroDiedEvent& e) {
    feedbacks.PlayOnce(Kind::Caster, "feedback_hero_shooter_died", e.EntityId, CasterStopDelay);
}
void React(Controller& feedbacks, const OnEnemyEffectStartEvent& e) {
    BeginState(feedbacks, KeyOf("feedback_effect_", e.EffectType), e.EntityId, e.Scale);
}
void React(Controller& feedbacks, const OnEnemyEffectStopEvent& e) {
    feedbacks.Stop(Kind::StatusEffect, KeyOf("feedback_effect_", e.EffectType), e.EntityId);
}
void React(Controller& feedbacks, const OnEnemyAbilityStartEvent& e) {
    BeginState(feedbacks, KeyOf("feedback_ability_", e.AbilityType), e.EntityId, e.Scale);
}
void React(Controller& feedbacks, const OnEnemyAbilityStopEvent& e) {
    feedbacks.Stop(Kind::StatusEffect, KeyOf("feedback_ability_", e.AbilityType), e.EntityId);
}
// A cast that can't be undone gets timed feedbacks: the caster's ends after 150 milliseconds, the
// targets' after 300. Any other cast plays on until OnSkillEffectUndoCastEvent stops it, which
// works only if that event gives the same key, owner and targets. An empty key means that there is
// nothing to show.
void React(Controller& feedbacks, const OnSkillEffectDoCastEvent& e) {
    const std::string_view key = e.FeedbackKey();
    if (key.empty()) return;
    if (e.UndoDisabled()) {
        feedbacks.PlayOnce(Kind::Caster, key, e.OwnerId, CasterStopDelay);
        ForTargets(e, [&](int16_t id) { feedbacks.PlayOnce(Kind::StatusEffect, key, id, SkillCastStopDelay); });
        return;
    }
    feedbacks.Play(Kind::Caster, key, e.OwnerId);
    ForTargets(e, [&](int16_t id) { feedbacks.Play(Kind::StatusEffect, key, id); });
}
void React(Controller& feedbacks, const OnSkillEffectUndoCastEvent& e) {
    const std::string_view key = e.FeedbackKey();
    if (key.empty()) return;
    feedbacks.Stop(Kind::Caster, key, e.OwnerId);
    ForTargets(e, [&](int16_t id) { feedbacks.Stop(Kind::StatusEffect, key, id); });
}
void React(Controller& feedbacks, const OnAttackEvent& e) {
    // Ultimates have a sequence of their own.
    if (e.Type == AttackType::Ultimate || e.FeedbackKey.empty()) return;
    feedbacks.PlayOnce(Kind::Caster, e.FeedbackKey, e.EntityID, CasterStopDelay);
}
// Serves the hit events that share the fields FeedbackKey and TargetId. A key without feedback
// data needs no test here, since PlayOnce drops it.
template <class Hit>
void ReactToHit(Controller& feedbacks, const Hit& e) {
    feedbacks.PlayOnce(Kind::TargetHit, e.FeedbackKey, e.TargetId, HitStopDelay);
}
void React(Controller& feedbacks, const OnProjectileHitEnemyEvent& e) {
    ReactToHit(feedbacks, e);
}
void React(Controller& feedbacks, const OnProjectileHitPropEvent& e) {
    ReactToHit(feedbacks, e);
}
void React(Controller& feedbacks, const OnProjectileHitShieldEnemyEvent& e) {
    ReactToHit(feedbacks, e);
}
// Uses the kind for hits because Caster would search for the id among the heroes alone.
void React(Controller& feedbacks, const OnEnemyDiedEvent& e) {
    feedbacks.PlayOnce(Kind::TargetHit, "enemy_die_feedback", e.EntityId, DieStopDelay);
}
void React(Controller& feedbacks, const OnPropDestroyedEvent& e) {
    feedbacks.PlayOnce(Kind::PropDestroyed, KeyOf("feedback_", e.PropType, "_destroyed"), e.EntityId,
                       PropDestroyedStopDelay);
}

// Each event type gets its own handler, which calls the React overload for that type; a type
// without one doesn't compile. The Ref is tested on delivery, so a handler that outlives the
// controller does nothing.
template <class... Events>
void Subscribe(IEventSub& bus, Controller& feedbacks) {
    (bus.template Subscribe<Events>([controller = engine::Ref<Controller>(&feedbacks)](const Events& event) {
        if (controller) React(*controller, event);
    }),
     ...);
}

}  // namespace

void VqFeedbackController::SubscribeEvents(IEventSub& eventBus, IEventSub& /*futureEventBus*/) {
    // Read once, here, before any handler can ask for a feedback; Play falls back on it when it is
    // given no parameters.
    defaultTransformParam_ = TransformParams::WithMaxLength(VfxLimits().y);
    Subscribe<OnHeroShooterSpawnedEvent, OnHeroUpgradeStatsEvent, OnHeroDiedEvent, OnEnemyEffectStartEvent,
              OnEnemyEffectStopEvent, OnEnemyAbilityStartEvent, OnEnemyAbilityStopEvent, OnSkillEffectDoCastEvent,
              OnSkillEffectUndoCastEvent, OnAttackEvent, OnProjectileHitEnemyEvent, OnProjectileHitPropEvent,
              OnProjectileHitShieldEnemyEvent, OnEnemyDiedEvent>(eventBus, *this);
    const engine::Ref<VqFeedbackController> self(this);
    eventBus.Subscribe<OnBarrierHitEvent>([self](const OnBarrierHitEvent&) {
        if (self && self->CameraCallback()) self->CameraCallback()(CameraFeedback::PunchDowShake, 0);
    });
    // Asks for the enemy's visual first, because PlayOnce would queue a stop even when Play finds
    // nobody to play on.
    eventBus.Subscribe<OnEnemyDynamicSpawnedEvent>([self](const OnEnemyDynamicSpawnedEvent& e) {
        if (self && self->Visuals().GetEnemyVisual(e.EntityId))
            self->PlayOnce(Kind::TargetHit, "feedback_enemy_ability_spawn", e.EntityId, SpawnStopDelay);
    });
    Subscribe<OnPropDestroyedEvent>(eventBus, *this);
}

std::shared_ptr<IEntityVisual> VqFeedbackController::GetHeroOrEnemyEntity(int16_t entityId) const {
    if (auto barrier = Visuals().GetBarrierVisual(entityId)) return barrier;
    if (auto hero = Visuals().GetHeroVisual(entityId)) return hero;
    if (auto enemy = Visuals().GetEnemyVisual(entityId)) return enemy;
    return Visuals().GetPropVisual(entityId);
}

// A caster is sought among the heroes and a shot among the projectiles. The other kinds can strike
// several sorts of entity, so they go through the wider search. The result may be null.
std::shared_ptr<IEntityVisual> VqFeedbackController::VisualFor(Kind kind, int16_t entityId) const {
    if (kind == Kind::Caster) return Visuals().GetHeroVisual(entityId);
    if (kind == Kind::Projectile) return Visuals().GetProjectileVisual(entityId);
    return GetHeroOrEnemyEntity(entityId);
}

bool VqFeedbackController::Play(Kind kind, std::string_view feedbackKey, int16_t entityId, bool useTimeFreeze,
                                bool attach, const TransformParams* parameters) {
    const std::shared_ptr<IEntityVisual> visual = VisualFor(kind, entityId);
    if (!visual) return false;
    // Works on a copy, so the caller's parameters stay as they are when the rotation is filled in.
    // For these two kinds the visual's own turn about the y axis overrides whatever rotation the
    // caller gave.
    TransformParams transform = parameters ? *parameters : defaultTransformParam_;
    if (kind == Kind::Caster || kind == Kind::PropDestroyed) transform.Rotation = visual->CurrentRotation().ToEuler().y;
    return Play(feedbackKey, EventOf(kind), entityId, visual, attach || kind == Kind::Projectile, transform, nullptr,
                useTimeFreeze);
}

void VqFeedbackController::Stop(Kind kind, std::string_view feedbackKey, int16_t entityId, bool useTimeFreeze,
                                std::function<void()> done) {
    // A shot's effect ends without its visual, which may be gone.
    Stop(feedbackKey, EventOf(kind), entityId, kind == Kind::Projectile ? nullptr : VisualFor(kind, entityId), nullptr,
         useTimeFreeze, false, std::move(done));
}

void VqFeedbackController::PlayOnce(Kind kind, std::string_view feedbackKey, int16_t entityId, int timeMilli,
                                    bool attach) {
    // Nothing to wait for: most hits and attacks of a battle have no feedback of their own.
    const FeedbackData* const feedback = TryGetFeedbackData(feedbackKey);
    if (!feedback) return;
    Play(kind, feedbackKey, entityId, false, attach);
    // Once holds only a view of the key, so it is taken from the feedback's data and not from the
    // argument, whose text may belong to an event that is gone before the time is up.
    once_.Add(engine::FrameLoop::Current().Time() + timeMilli / 1000.0, {kind, feedback->Key, entityId});
}

void VqFeedbackController::OnUpdate() {
    // Feedbacks that are due stop before the base class updates, so it no longer advances them in
    // this frame.
    once_.Run(engine::FrameLoop::Current().Time(),
              [this](const Once& over) { Stop(over.kind, over.feedbackKey, over.entityId); });
    FeedbackController::OnUpdate();
}

}  // namespace battle
