/*
 * Turns published event records into JSON text. The overload for a wrapper writes tick, entity and
 * event name, then hands the still open object to the catalogue, which tries its listed types
 * until one matches and adds that record's fields. The overload for a match result needs no
 * lookup, since its type is known. Both take their writer from the same helper, so absent values
 * and enums are treated alike.
 */
#include "battle/simulation/events/event_json.h"

#include "battle/simulation/core/event_bus.h"
#include "battle/simulation/events/enemy_events.h"
#include "battle/simulation/events/hero_events.h"
#include "battle/simulation/events/match_events.h"
#include "battle/simulation/events/projectile_events.h"
#include "battle/simulation/events/prop_events.h"
#include "battle/simulation/events/skill_events.h"
#include "battle/simulation/math/math_json.h"

namespace battle {

namespace {

// The types are tried in the order of the list. If none matches, the fold yields false, which is
// dropped: there is no error, and the object just keeps tick, entity and event.
template <class... Events>
struct Catalogue {
    /// Writes the fields of a record of any of the types; those of another type have to be added to the list below.
    static void WriteMembers(const EventWrapper& event, base::JsonWriter& writer) {
        (WriteMembersOf<Events>(event, writer) || ...);
    }

private:
    // True ends the fold in WriteMembers, so the types after a match aren't tried.
    template <class E>
    static bool WriteMembersOf(const EventWrapper& event, base::JsonWriter& writer) {
        const E* record = event.As<E>();
        if (record) writer.WriteMembers(*record);
        return record != nullptr;
    }
};

using AllEvents =
    Catalogue<OnMatchEndEvent, OnSimulationStateChangedEvent, OnWaitBuffSelectionEvent, OnWaveDeployedEvent,
              OnHeroShooterSpawnedEvent, OnHeroDiedEvent, OnHeroUnspawnEvent, OnHeroUpgradeStatsEvent, OnHeroHitEvent,
              OnPreAttackEvent, OnAttackEvent, OnProjectileSpawnedEvent, OnProjectileUnspawnedEvent,
              OnProjectileHitEnemyEvent, OnProjectileHitShieldEnemyEvent, OnProjectileHeroShootEvent,
              OnProjectileLifecycleEvent, OnProjectileHitPropEvent, OnSkillActivateEvent, OnSkillDeactivateEvent,
              OnSkillDoCastEvent, OnSkillUndoCastEvent, OnSkillEffectDoCastEvent, OnSkillEffectUndoCastEvent,
              OnEnemySpawnedEvent, OnEnemyDynamicSpawnedEvent, OnEnemyUnspawnEvent, OnEnemyRemovedEvent,
              OnEnemyDiedEvent, OnEnemyReceiveHitEvent, OnEnemyReceiveDamageEvent, OnEnemyPrepAttackEvent,
              OnEnemyAttackEvent, OnEnemyAttackHeroEvent, OnEnemyReachTargetPositionEvent, OnEnemyAbilityStartEvent,
              OnEnemyAbilityStopEvent, OnEnemyEffectStartEvent, OnEnemyEffectStopEvent, OnEnemyPortalFinishWaveEvent,
              OnBarrierHitEvent, OnPropSpawnedEvent, OnPropUnspawnedEvent, OnPropCollidedWithHeroEvent,
              OnPropReceiveDamageEvent, OnPropDestroyedEvent, OnPropFenceDestroyedEvent>;

base::JsonWriter NewWriter() {
    return base::JsonWriter(base::JsonWriter::Absent::WriteNull, base::JsonWriter::Enums::Names);
}

}  // namespace

std::string ToJson(const EventWrapper& event) {
    base::JsonWriter writer = NewWriter();
    writer.OpenObject();
    writer.WriteMember("tick", event.Tick);
    writer.WriteMember("entity", event.EntityId);
    // Type is followed without a check, so the event has to carry one.
    writer.WriteMember("event", event.Type->Name);
    // The fields land beside the three members above. Record fields begin with a capital, so none
    // of them collides with tick, entity or event.
    AllEvents::WriteMembers(event, writer);
    writer.CloseObject();
    return writer.TakeText();
}

std::string ToJson(const OnMatchEndEvent& result) {
    base::JsonWriter writer = NewWriter();
    writer.OpenObject();
    // WriteMember makes the record a nested object under this key, where WriteMembers would spread
    // its fields into the outer one.
    writer.WriteMember("OnMatchEndEvent", result);
    writer.CloseObject();
    return writer.TakeText();
}

}  // namespace battle
